namespace Lumora.Story;

/// <summary>The script of the market through binoculars, with which Nola watches the Inspector.</summary>
public sealed class EpisodeScene_9_1 : SceneThroughLens;
