using Lumora.Data;

namespace Lumora.Events;

/// <summary>The counter that slides in when cups are won, counts them, and leaves after the last ones.</summary>
public static class ChampionsCupEventCupsProgressWidget
{
    private const string Key = "ChampionsCupProgressWidgetElement";
    /// <summary>Nearer than the board.</summary>
    private const float Depth = -5;

    private static Tween? _tween;
    private static Task<ChampionsCupEventCupsProgressWidgetElement?>? _request;

    /// <summary>The one on screen, or none.</summary>
    public static ChampionsCupEventCupsProgressWidgetElement? Element { get; private set; }

    /// <summary>Done when the counter has begun to move.</summary>
    /// <param name="delta">The player has them already.</param>
    public static async Task Update(int delta)
    {
        _tween?.Kill();
        _tween = null;
        if (Element == null && await Fetch() is not { } element)
            return;
        // Another gain, for which it was fetched too, may have been here first.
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
