namespace Lumora.Events;

// Views that can be asked for by their class and have no screen yet. Each gets a file of its own with its screen.
public sealed class MergeChallengeStartPopup : Popup, IComingView;
public sealed class MergeChallengeProgressPopup : Popup, IComingView;
public sealed class MergeChallengeComingSoonPopup : Popup, IComingView;
