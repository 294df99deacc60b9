namespace Lumora.Heroine;

/// <summary>The clips that one figure plays in one stage. Any of them may be blank.</summary>
public sealed class SkeletonStageAnimations
{
    [Stored] private string _transition = "";
    [Stored] private string _intro = "";
    [Stored] private string _loop = "";
    [Stored] private SkeletonChoiceAnimations _choice1 = new();
    [Stored] private SkeletonChoiceAnimations _choice2 = new();

    private SkeletonAnimation _skeleton = null!;

    public SkeletonChoiceAnimations Choice1 => _choice1;
    public SkeletonChoiceAnimations Choice2 => _choice2;

    public void Init(SkeletonAnimation skeleton)
    {
        _skeleton = skeleton;
        _choice1.Init(skeleton);
        _choice2.Init(skeleton);
    }

    public Task Transition() => _skeleton.PlayThenLoop(_transition);
    public Task Intro() => _skeleton.PlayThenLoop(_intro, _loop);

    /// <summary>Plays the intro again, cutting to it without mixing.</summary>
    public Task Restart() => _skeleton.PlayThenLoop(_intro, _loop, resetMix: true);
}
