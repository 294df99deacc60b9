/*
 * Plays the pop-in and pop-out of the event's entry on the strip. CurrencyFarmingEntry calls
 * DoShow and DoHide, and holds DoHide back while IsRewardCollectingInProgress is true.
 */
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The flower event among the orders.</summary>
public sealed class CurrencyFarmingEventTaskElement : EventTaskElement, ITaskVisibilityLevel
{
    public const string PoolKey = "CurrencyFarmingEventTaskElement";

    public float VisibilityLevel => 2.8f;
    /// <summary>It does not leave the strip meanwhile.</summary>
    public bool IsRewardCollectingInProgress { get; set; }
    protected override EventContent? Source => CurrencyFarmingEventDataManager.CurrentContent;

    public Task DoShow(bool withAnimation) => Play(PopIn(), withAnimation);
    public Task DoHide(bool withAnimation) => Play(PopOut(), withAnimation);

    public override void OnReleased()
    {
        // A flag left set would make CurrencyFarmingEntry wait in the view's next use.
        IsRewardCollectingInProgress = false;
        base.OnReleased();
    }

    private static Task<bool> Play(Tween motion, bool withAnimation)
    {
        // Completing the tween jumps to its end state, so the entry still ends up shown or hidden.
        if (!withAnimation)
            motion.Kill(complete: true);
        return motion.Ended(Game.Running);
    }
}
