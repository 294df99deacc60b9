namespace Lumora.Story;

/// <summary>What happens in a scene, as it tells its scripts: a part of a stage begins, or the figures have reached their loops.</summary>
public enum EpisodeState
{
    Transition = 1,
    TransitionLoop = 2,
    Intro = 3,
    IntroLoop = 4,
    ActionL = 5,
    LoopL = 6,
    ActionR = 7,
    LoopR = 8,
    ActionAd = 9,
    LoopAd = 10,
    PreRestart = 11,
    Restart = 12,
    IntroSliced = 13,
}
