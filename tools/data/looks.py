"""How players show themselves: frames around their heads, and styles of their rows in lists."""
from tables import write_rows

TITLES = range(1, 10)
HONOURS = range(90, 97)
GIFTS = (101, 102)
EVENTS = (103, 104, 105, 106)
SHOWDOWN = (90, 91, 92, 93)  # for a contest that is still to come
QUALITY = {**{frame: 2 + frame // 3 for frame in TITLES}, **{frame: 6 for frame in HONOURS},
           **{frame: 7 for frame in GIFTS + EVENTS}}

# Frames and styles in the order of the props that unlock them; the frames of events come with their event.
FRAME_PROPS = [95, *TITLES, 90, 91, 92, 93, 94, *GIFTS, 96]
STYLE_PROPS = [2014, 4009, 4001, 1016, 4, 5]


def version(frame):
    return "v1.8" if frame in EVENTS else "v4.0" if frame in SHOWDOWN else "v1.0"


def props(first, unlocked, look):
    return first + unlocked.index(look) if look in unlocked else 0


write_rows("config/qn_headFrameCsv", [
    {"id": frame, "propsId": props(3000001, FRAME_PROPS, frame), "version": version(frame), "sort": place,
     "icon": f"image/qn_icon/headborder/{frame}.png", "quality": QUALITY.get(frame, 1),
     "rate": (QUALITY.get(frame, 1) - 1) / 100, "name": f"headFrame.name.{frame}", "desc": f"headFrame.desc.{frame}"}
    for place, frame in enumerate([0, *TITLES, *HONOURS, *GIFTS, *EVENTS], 1)])

write_rows("config/qn_playerStyleCsv", [
    {"id": style, "propsId": props(4000001, STYLE_PROPS, style), "version": "v1.0", "sort": place,
     "icon": f"image/qn_icon/style/{style}.png", "longIcon": f"image/qn_icon/stylelong/{style}.png",
     "getdesc": f"playerStyle.getdesc.{style}"}
    for place, style in enumerate([1, *sorted(STYLE_PROPS)], 1)])
