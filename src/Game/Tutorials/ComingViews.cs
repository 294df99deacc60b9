namespace Lumora.Tutorials;

// Views that can be asked for by their class and have no screen yet. Each gets a file of its own with its screen.
public sealed class MentorMessageBox : MessageBox;
public sealed class TutorialTokenRecyclerInfoBox : MessageBox;
public sealed class TutorialTokenInfoBox : MessageBox;
public sealed class TutorialRareTokenInfoBox : MessageBox;
public sealed class TutorialMergeStorageInfoBox : MessageBox;
public sealed class TutorialAutoParentInfoBox : MessageBox;
