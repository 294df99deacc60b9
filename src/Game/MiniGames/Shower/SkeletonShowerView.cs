namespace Lumora.MiniGames;

/// <summary>A figure that plays other loops as the washing advances.</summary>
public sealed class SkeletonShowerView : BaseShowerView
{
    [Stored] private SkeletonShowerViewParam[] _skeletonParams = [];
    [Stored] private SkeletonAnimation _skeleton = null!;
    /// <summary>The clip that plays once before the first loop.</summary>
    [Stored] private string _opening = "";

    private int _animationIndex;

    public override void Init()
    {
        _animationIndex = 0;
        Play(mix: 0);
    }

    public override async Task Open()
    {
        if (_skeleton.State.ContainsAnimation(_opening) && await _skeleton.SetAnimation(0, _opening, false).SetMix(0).Ended(Alive))
            Play(mix: null);
    }

    public override void ProgressChanged(float progress)
    {
        var index = Math.Max(0, Array.FindLastIndex(_skeletonParams, param => param.Value <= progress));
        if (index == _animationIndex)
            return;
        _animationIndex = index;
        Play(mix: null);
    }

    private void Play(float? mix)
    {
        if (_skeletonParams.ElementAtOrDefault(_animationIndex)?.Animation is not { } clip)
            return;
        if (!_skeleton.State.ContainsAnimation(clip))
        {
            Log.Error($"{Name}: there is no clip {clip}", this);
            return;
        }
        var entry = _skeleton.SetAnimation(0, clip, true);
        if (mix is { } seconds)
            entry.MixDuration = seconds;
    }
}

public sealed class SkeletonShowerViewParam
{
    /// <summary>The progress from which the clip is played.</summary>
    [Stored] private float _value;
    [Stored] private string _animation = "";

    public float Value => _value;
    public string Animation => _animation;
}
