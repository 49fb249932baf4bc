"""How players show themselves: frames around their heads, and styles of their rows in lists."""
from tables import write_rows

TITLES = range(1, 10)
HONOURS = range(90, 97)
GIFTS = (101, 102)
EVENTS = (103, 104, 105, 106)
QUALITY = {**{frame: 2 + frame // 3 for frame in TITLES}, **{frame: 6 for frame in HONOURS},
           **{frame: 7 for frame in GIFTS + EVENTS}}

# Each frame but the first one is unlocked by props of its own; those of events come with their event.
frames = [0, *TITLES, *HONOURS, *GIFTS, *EVENTS]
write_rows("config/qn_headFrameCsv", [
    {"id": frame, "propsId": 3000000 + place if 0 < place <= 18 else 0, "version": "v1.0" if place <= 18 else "v1.8",
     "sort": place + 1, "icon": f"image/qn_icon/headborder/{frame}.png", "quality": QUALITY.get(frame, 1),
     "name": f"headFrame.name.{frame}", "desc": f"headFrame.desc.{frame}"}
    for place, frame in enumerate(frames)])

styles = [1, 4, 5, 1016, 2014, 4001, 4009]
write_rows("config/qn_playerStyleCsv", [
    {"id": style, "propsId": 4000000 + place if place else 0, "version": "v1.0", "sort": place + 1,
     "icon": f"image/qn_icon/style/{style}.png", "longIcon": f"image/qn_icon/stylelong/{style}.png",
     "getdesc": f"playerStyle.getdesc.{style}"}
    for place, style in enumerate(styles)])
