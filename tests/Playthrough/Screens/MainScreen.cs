using Lumora.Data;
using Lumora.House;

namespace Lumora.Playthrough;

public sealed class MainScreen : KnownScreen<MainPage>
{
    public override async Task Show(Tour tour)
    {
        await tour.Picture<MainPage>();
        var (bar, shown) = (BasePage.GetPage<MainPage>()!.Navigation, HouseManager.CurrentRoom);
        await tour.She.Tap(bar.FindItem(shown.GetNextRoom())!);
        await tour.Picture<MainPage>("next room");
        await tour.She.Tap(bar.FindItem(shown)!);
        await SensiblePlayer.Await("The rooms bar does not lead back", () => HouseManager.CurrentRoom == shown);
        await Wait.Seconds(1, Game.Running);
    }

    public override IEnumerable<string> Disorder()
    {
        if (ConstantsConfig.IsDefaultFlow && BasePage.GetPage<MainPage>()!.Navigation.FindItem(HouseManager.CurrentRoom) is not { Position.X: > -0.01f and < 0.01f })
            yield return "the rooms bar does not show the room on show";
    }

    protected override Task Play(SensiblePlayer she, MainPage view) =>
        HousePlay.MoveAtHome(she, view) ?? she.Follow(StoryPlay.IsWorthTheWay ? view.ChatButton : SkinsScreen.Wanted is not null ? view.LookButton : view.PlayButton);
}
