namespace Lumora.Tutorials;

// Views that can be asked for by their class and have no screen yet. Each gets a file of its own with its screen.
public sealed class TutorialTokenRecyclerInfoBox : MessageBox, IComingView;
public sealed class TutorialRareTokenInfoBox : MessageBox, IComingView;
public sealed class TutorialMergeStorageInfoBox : MessageBox, IComingView;
public sealed class TutorialAutoParentInfoBox : MessageBox, IComingView;
