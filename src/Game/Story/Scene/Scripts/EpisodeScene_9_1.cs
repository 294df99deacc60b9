namespace Lumora.Story;

/// <summary>The heroine tails the Inspector through the market, and watches him through binoculars.</summary>
public sealed class EpisodeScene_9_1 : SceneThroughLens;
