namespace Lumora.Story;

/// <summary>One answer of a choice: its picture, and whether it wins.</summary>
public sealed class ChoiceData
{
    [Stored] private Sprite? _sprite;
    [Stored] private SkeletonData? _skeletonAsset;
    [Stored] private string _animation = "";
    [Stored] private bool _isCorrect;

    public ChoiceData() { }
    public ChoiceData(SkeletonData? skeletonAsset, string animation, bool isCorrect) => (_skeletonAsset, _animation, _isCorrect) = (skeletonAsset, animation, isCorrect);

    public Sprite? Sprite => _sprite;
    /// <summary>A moving picture that is shown in place of the sprite and plays <see cref="Animation"/>.</summary>
    public SkeletonData? SkeletonAsset => _skeletonAsset;
    public string Animation => _animation;
    public bool IsCorrect => _isCorrect;
}
