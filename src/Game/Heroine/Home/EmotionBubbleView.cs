/*
 * Finds the clip paired with an emotion and plays it once on the bubble's skeleton, on the same
 * track where Hide later puts the "init" clip in its place.
 */
namespace Lumora.Heroine;

/// <summary>A thought bubble that rises beside Nola's head.</summary>
public sealed class EmotionBubbleView : Component
{
    public enum Emotion { Bath = 0, Lumora = 1, Nachos = 2, Stink = 3 }

    public sealed class EmotionSkeletonPair
    {
        [Stored] private Emotion _emotion;
        [Stored] private string _animation = "";

        public Emotion Emotion => _emotion;
        public string Animation => _animation;
    }

    [Stored] private SkeletonAnimation _skeleton = null!;
    [Stored] private EmotionSkeletonPair[] _emotions = [];

    /// <summary>
    /// The first pair with this emotion wins. If there is none, nothing plays and the returned task
    /// is already complete.
    /// </summary>
    public Task Show(Emotion emotion) => Array.Find(_emotions, pair => pair.Emotion == emotion) is { } shown
        ? _skeleton.SetAnimation(0, shown.Animation, false).Ended(Alive).DoneWith(Alive)
        : Task.CompletedTask;

    public void Hide() => _skeleton.SetAnimation(0, "init", false).SetMix(0.2f);
}
