using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Online;

/// <summary>The film before the taxi.</summary>
public sealed class FTUE_opening_1_Analytics(EpisodeConfig episode) : BaseTutorialEpisodeAnalytics(episode, TutorialName.FTUE_opening_1, incrementSteps: true);

/// <summary>The film after the party.</summary>
public sealed class FTUE_opening_2_Analytics(EpisodeConfig episode) : BaseTutorialEpisodeAnalytics(episode, TutorialName.FTUE_opening_2, incrementSteps: true);
