namespace Lumora.Story;

/// <summary>The heroine on the scenes of the opening.</summary>
public sealed class IntroStoryNolaView : NolaStageAnimation;
