using Lumora.Story;

namespace Lumora.Playthrough;

/// <summary>The rescue after a wrong answer. The player takes a free one, and otherwise lets the time run out.</summary>
public sealed class RescueScreen : KnownScreen<SaveHerPopup>
{
    public override Task Show(Tour tour)
    {
        var param = new SaveHerPopup.SaveHerPopupParam();
        param.SaveResult += static _ => BasePopup.CloseLast();
        return tour.OpenPopup<SaveHerPopup>(param: param);
    }

    protected override async Task Play(SensiblePlayer she, SaveHerPopup view)
    {
        if (view.Object.Find("Container/Free") is { Active: true } free)
            await she.Hand.Tap(Player.PlaceOf(free));
        await SensiblePlayer.Await("The rescue stays", () => SensiblePlayer.Facing != view);
    }
}
