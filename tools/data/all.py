"""Runs every maker of data files, those first whose tables the others read:

    python3 tools/data/all.py
    python3 tools/data/all.py --check    writes nothing, and names the files that are not what their makers make
"""
import glob
import os
import subprocess
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
FIRST = ["heroes_and_soldiers", "scenes"]
NO_MAKERS = ["all", "tables", "units", "heroes"]

names = sorted(os.path.basename(path)[:-3] for path in glob.glob(os.path.join(HERE, "*.py")))
faults = 0
for name in FIRST + [name for name in names if name not in FIRST + NO_MAKERS]:
    faults += subprocess.run([sys.executable, "-B", os.path.join(HERE, name + ".py"), *sys.argv[1:]]).returncode != 0
sys.exit(faults > 0)
