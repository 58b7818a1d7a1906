#pragma once

// The desktop's forms of the services, each in a file of its own.
namespace kelmora::desktop {

void installSpeaker();
void installKeychain();
void installPhotoSources();
void installWebViews();

} // namespace kelmora::desktop
