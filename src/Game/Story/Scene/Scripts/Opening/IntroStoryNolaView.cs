namespace Lumora.Story;

/// <summary>Nola's figure in the scenes of the opening.</summary>
public sealed class IntroStoryNolaView : NolaStageAnimation;
