/*
 * Sends one analytics event when a bubble lands on the grid and another when one starts to open.
 */
using Lumora.Online;

namespace Lumora.Merge;

/// <summary>Reports to the analytics which bubbles appear and which are opened.</summary>
public sealed class BubbleAnalyticsGameObserver : BaseGameObserver
{
    protected override void Subscribe()
    {
        GameController.Grid.Spawned += OnSpawned;
        TokenBubble.BubblePopped += OnBubblePopped;
    }

    protected override void Unsubscribe()
    {
        GameController.Grid.Spawned -= OnSpawned;
        // The event is static, so a handler left here would report twice after the next Subscribe.
        TokenBubble.BubblePopped -= OnBubblePopped;
    }

    private static void OnSpawned(Cell cell)
    {
        // The pattern also matches dust bubbles, which derive from TokenBubble.
        if (cell.TokenWrapper?.Token is TokenBubble bubble)
            Analytics.TrackEvent("bubble_show", NameOf(bubble));
    }

    /// <summary>
    /// A bubble that bursts raises TimerEnded instead, so it sends nothing here.
    /// </summary>
    private static void OnBubblePopped(TokenBubble bubble, bool byAds) => Analytics.Send(() =>
        Analytics.Event("bubble_taken", bubble.GetLifeTime(), 0, NameOf(bubble), 0, 0, Analytics.Context, byAds ? "ads" : "gems"));

    /// <summary>
    /// Energy at level 2 gives "Energy_2".
    /// </summary>
    private static string NameOf(TokenBubble bubble) => $"{bubble.Type}_{bubble.Level}";
}
