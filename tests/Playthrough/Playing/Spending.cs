using Lumora.Online;
using Lumora.Shop;

namespace Lumora.Playthrough;

/// <summary>Lets the player buy for money and watch videos, wherever a view offers that.</summary>
public sealed class Spending(SensiblePlayer she)
{
    private const double Temptation = 0.5;

    private View? _last;

    /// <summary>A deal that the player goes for, in place of whatever is offered on the way.</summary>
    public Deal? Deal { get; init; }

    /// <summary>The player's next purchase or video, or null. Asked before each move, it decides once for each popup.</summary>
    public Task? Consider(View view)
    {
        if (Deal is not null)
            return Deal.Next?.Invoke(she, view);
        var isNew = view != _last;
        _last = view;
        return isNew && view is not BasePage && she.FeelsLike(Temptation) ? TakeOne(view) : null;
    }

    /// <summary>Confirms a purchase, and lets a video run to its end.</summary>
    public async Task Answer(SdkScreen screen)
    {
        await Wait.RealSeconds(screen is RewardedAdScreen ? RewardedAdScreen.Seconds + 1 : 1, Game.Running);
        if (screen is StoreDialog)
            await she.Do(Deeds.Purchase, $"{SensiblePlayer.Facing?.Type.Name}", 0.5, () => she.Hand.Tap("Sheet/Confirm"), () => screen == null);
        else if (screen is RewardedAdScreen)
            she.Diary.Count(Deeds.Video);
    }

    private static bool IsTempting(BaseButton button) => button.Collider is { Enabled: true }
        && (button.AllBelow<Text>(inactive: false).Exists(static label => label.Value.StartsWith('$') || label.Value.Contains("<q=Ad>"))
            || button.AllBelow<Image>(inactive: false).Exists(static image => image.Sprite == Resources.Load<Sprite>("Icons/ad")));

    private async Task TakeOne(View view)
    {
        await Wait.RealSeconds(1, Game.Running);
        if (SensiblePlayer.Facing != view || view.AllBelow<BaseButton>(inactive: false).Where(IsTempting).MinBy(_ => she.Whim) is not { } button)
            return;
        if (view.AllBelow<VerticalListView>(inactive: false).Find(list => list.AllBelow<BaseButton>().Contains(button)) is { } holder)
            await she.ScrollTo(button, holder);
        await Wait.RealSeconds(1, Game.Running);
        if (SensiblePlayer.Facing != view)
            return;
        await she.Do(Deeds.Button, $"{button.Name} in {view.Type.Name}", 0, () => she.Tap(button), static () => true);
        await Wait.RealSeconds(1, Game.Running);
        if (SensiblePlayer.OpenSdkScreen is { } screen)
            she.Diary.Count($"{(screen is StoreDialog ? Deeds.Purchase : Deeds.Video)} in {view.Type.Name}");
    }
}
