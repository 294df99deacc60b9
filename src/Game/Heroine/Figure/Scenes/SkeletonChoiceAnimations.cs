namespace Lumora.Heroine;

/// <summary>The clips that one figure plays for one answer. Any of them may be blank.</summary>
public sealed class SkeletonChoiceAnimations
{
    [Stored] private string _choice = "";
    [Stored] private string _reaction = "";
    [Stored] private string _loop = "";

    private SkeletonAnimation _skeleton = null!;

    public void Init(SkeletonAnimation skeleton) => _skeleton = skeleton;

    public Task Choice() => _skeleton.PlayThenLoop(_choice);
    public Task Reaction() => _skeleton.PlayThenLoop(_reaction, _loop);
}
