namespace Lumora.Story;

/// <summary>The parts of a stage that have sounds.</summary>
public enum EpisodeStage { Transition = 0, Intro = 1, Loop = 2, ActionL = 3, ActionR = 4, ActionAD = 5 }
