namespace Lumora.Heroine;

/// <summary>Plays clips whose names a scene may leave blank.</summary>
internal static class OptionalClips
{
    public static TrackEntry? LoopIfNamed(this SkeletonAnimation figure, string clip) =>
        string.IsNullOrWhiteSpace(clip) ? null : figure.SetAnimation(0, clip, true);

    /// <summary>Plays a clip once and waits for its end. Returns false when another clip has taken over.</summary>
    public static async Task<bool> PlayIfNamed(this SkeletonAnimation figure, string clip, CancellationToken token, bool resetMix = false)
    {
        if (string.IsNullOrWhiteSpace(clip))
            return true;
        var entry = figure.SetAnimation(0, clip, false);
        if (resetMix)
            entry.SetMix(0);
        return await entry.Ended(token) && entry.IsCurrent;
    }

    /// <summary>Plays one clip once and then loops another. When a different clip takes over, the task ends and the loop is left out.</summary>
    public static Task PlayThenLoop(this SkeletonAnimation figure, string clip, string loop = "", bool resetMix = false)
    {
        return Play().DoneWith(figure.Alive);

        async Task Play()
        {
            if (await figure.PlayIfNamed(clip, figure.Alive, resetMix))
                figure.LoopIfNamed(loop);
        }
    }
}
