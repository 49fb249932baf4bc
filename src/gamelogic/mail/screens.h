// The screens of the mail.
#pragma once

void showMailWnd();
void showMailDetailWnd(long long mailId);  // of a mail whose text has come
