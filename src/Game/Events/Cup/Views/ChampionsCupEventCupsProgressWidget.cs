using Lumora.Data;

namespace Lumora.Events;

/// <summary>The counter that slides in beside the board when the player has won cups, counts them up, and leaves again.</summary>
public static class ChampionsCupEventCupsProgressWidget
{
    private const string Key = "ChampionsCupProgressWidgetElement";
    /// <summary>The z position of the counter, at which it is in front of the board.</summary>
    private const float Depth = -5;

    private static Tween? _tween;
    private static Task<ChampionsCupEventCupsProgressWidgetElement?>? _request;

    /// <summary>The counter that is on screen, or null.</summary>
    public static ChampionsCupEventCupsProgressWidgetElement? Element { get; private set; }

    /// <summary>Shows the counter and lets it count up the cups that the player has just won. The task ends when it has begun to move.</summary>
    /// <param name="delta">The number of cups earned, which are already in the player's balance.</param>
    public static async Task Update(int delta)
    {
        _tween?.Kill();
        _tween = null;
        if (Element == null && await Fetch() is not { } element)
            return;
        // An earlier call that waited for the same element may have started an animation.
        _tween?.Kill();
        element = Element!;
        _tween = new Sequence()
            .Append(element.PlayShowAnimation())
            .Append(element.PlayProgressAnimation(PlayerDataManager.Cups - delta, PlayerDataManager.Cups))
            .Append(element.PlayHideAnimation())
            .Call(Release);
    }

    private static async Task<ChampionsCupEventCupsProgressWidgetElement?> Fetch()
    {
        var request = _request ??= AddressableRecycler.Get<ChampionsCupEventCupsProgressWidgetElement>(Key);
        try
        {
            var element = await request;
            if (Element == null && element != null)
            {
                Element = element;
                element.Parent = null;
                element.LocalPosition = new(0, 0, Depth);
            }
            return Element;
        }
        finally
        {
            _request = null;
        }
    }

    private static void Release()
    {
        (var element, Element, _tween) = (Element, null, null);
        AddressableRecycler.Release(element);
    }
}
