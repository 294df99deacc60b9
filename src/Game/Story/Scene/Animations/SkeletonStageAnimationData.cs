using static Lumora.Story.SkeletonChoiceAnimationData;

namespace Lumora.Story;

/// <summary>The names of a figure's clips for one stage. A blank name stands for no clip.</summary>
public sealed class SkeletonStageAnimationData
{
    [Stored] private string? _transition, _transitionLoop, _intro, _introIdle;
    [Stored] private SkeletonChoiceAnimationData? _choice1, _choice2, _choice3;

    public string? Transition => _transition;
    public string? TransitionLoop => _transitionLoop;
    public string? Intro => _intro;
    public string? IntroIdle => _introIdle;
    /// <summary>The clips for the left answer.</summary>
    public SkeletonChoiceAnimationData? Choice1 => _choice1;
    /// <summary>The clips for the right answer.</summary>
    public SkeletonChoiceAnimationData? Choice2 => _choice2;
    /// <summary>The clips for the answer that costs a video.</summary>
    public SkeletonChoiceAnimationData? Choice3 => _choice3;

    /// <summary>Takes from other data the names of those clips that the figure has.</summary>
    public void ApplyFrom(AnimationState state, SkeletonStageAnimationData data)
    {
        Take(state, data._transition, ref _transition);
        Take(state, data._transitionLoop, ref _transitionLoop);
        Take(state, data._intro, ref _intro);
        Take(state, data._introIdle, ref _introIdle);
        (_choice1 ??= new()).ApplyFrom(state, data._choice1);
        (_choice2 ??= new()).ApplyFrom(state, data._choice2);
        (_choice3 ??= new()).ApplyFrom(state, data._choice3);
    }
}
