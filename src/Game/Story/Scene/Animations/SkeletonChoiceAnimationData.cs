namespace Lumora.Story;

/// <summary>The names of a figure's clips for one answer. A blank name stands for no clip.</summary>
public sealed class SkeletonChoiceAnimationData
{
    [Stored] private string? _action, _actionLoop, _reaction, _reactionLoop;

    public string? Action => _action;
    public string? ActionLoop => _actionLoop;
    public string? Reaction => _reaction;
    public string? ReactionLoop => _reactionLoop;

    /// <summary>Takes from other data the names of those clips that the figure has.</summary>
    public void ApplyFrom(AnimationState state, SkeletonChoiceAnimationData? data)
    {
        Take(state, data?._action, ref _action);
        Take(state, data?._actionLoop, ref _actionLoop);
        Take(state, data?._reaction, ref _reaction);
        Take(state, data?._reactionLoop, ref _reactionLoop);
    }

    internal static void Take(AnimationState state, string? clip, ref string? field)
    {
        if (state.ContainsAnimation(clip))
            field = clip;
    }
}
