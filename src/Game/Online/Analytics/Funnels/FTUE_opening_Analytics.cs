using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Online;

/// <summary>Reports the steps of the film before the taxi ride.</summary>
public sealed class FTUE_opening_1_Analytics(EpisodeConfig episode) : BaseTutorialEpisodeAnalytics(episode, TutorialName.FTUE_opening_1, incrementSteps: true);

/// <summary>Reports the steps of the film after the party.</summary>
public sealed class FTUE_opening_2_Analytics(EpisodeConfig episode) : BaseTutorialEpisodeAnalytics(episode, TutorialName.FTUE_opening_2, incrementSteps: true);
