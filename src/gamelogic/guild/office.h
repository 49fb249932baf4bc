#pragma once

class Label;

// "Member", "Counsellor" or "Leader" in its colour, for a dark ground. `office`: ELegionOfficial.
void setLegionOffice(Label& label, int office);
