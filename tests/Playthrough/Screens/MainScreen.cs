/*
 * Picks the player's next errand from the main page, where everything else begins. Play tries the
 * errands in a fixed order and ends at the board, so a new errand's place in that order decides
 * what it can hold back. Show pictures the page and a locked room, and Disorder checks the rooms
 * bar and the side buttons.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.House;
using Lumora.Shop;

namespace Lumora.Playthrough;

public sealed class MainScreen : KnownScreen<MainPage>
{
    public override async Task Show(Tour tour)
    {
        await tour.Picture<MainPage>();
        var (bar, shown) = (BasePage.GetPage<MainPage>()!.Navigation, HouseManager.CurrentRoom);
        // Moves on to the room after the current one for the picture, and then taps the first room
        // again, so the tour goes on from where it began.
        await tour.She.Tap(bar.FindItem(shown.GetNextRoom())!);
        await tour.Picture<MainPage>("locked");
        await tour.She.Tap(bar.FindItem(shown)!);
        await SensiblePlayer.Await("The rooms bar does not lead back", () => HouseManager.CurrentRoom == shown);
        await Wait.Seconds(1, Game.Running);
    }

    public override IEnumerable<string> Disorder()
    {
        var home = BasePage.GetPage<MainPage>()!;
        // The item of the current room must stand within 0.01 of the middle. A missing item fails
        // the pattern too, and is reported.
        if (ConstantsConfig.IsDefaultFlow && home.Navigation.FindItem(HouseManager.CurrentRoom) is not { Position.X: > -0.01f and < 0.01f })
            yield return "the rooms bar does not show the room on show";
        // Buttons are counted by type over both panels together, so two of one type are reported
        // even if each panel holds one.
        if (home.OffersPanel.Buttons.Concat(home.EventsPanel.Buttons).CountBy(static button => button.GetType()).Any(static kind => kind.Value > 1))
            yield return "a button stands twice in its column";
    }

    /// <summary>Follows a button whose badge must show that there is something to do. With a bad connection the badge may be missing, because it
    /// promises no story that is not downloaded.</summary>
    public static async Task FollowBadge(SensiblePlayer she, MainPage home, MenuButton button)
    {
        var badge = button.NotificationView.AllBelow<Text>().First();
        // The badge must be active and grown beyond half its size. The wait also ends when another
        // view comes to the front, and then the button is not followed.
        await SensiblePlayer.Await($"The main page does not show that there is something to do behind {button.Name}",
            () => SensiblePlayer.Facing != home || DebugVariables.Trouble != SourceTrouble.None || (badge.Object.Active && badge.Transform.WorldScale.X > 0.5f));
        if (SensiblePlayer.Facing == home)
            await she.Follow(button);
    }

    // A story comes before the house, which would leave no bucks for the story's outfit.
    protected override Task Play(SensiblePlayer she, MainPage view)
    {
        // The first condition that holds wins. Where a button is looked up in a panel, a missing
        // one lets the choice fall through to the next errand instead of failing.
        if (ShopScreen.IsWanted)
            return ShopScreen.Enter(she);
        if (MarathonScreen.IsWanted && !SensiblePlayer.IsHeldUp && view.OffersPanel.Buttons.OfType<GiftMarathonButton>().FirstOrDefault() is { } marathon)
            return she.Follow(marathon);
        if (ClubScreen.Waiting > 0 && !SensiblePlayer.IsHeldUp && view.OffersPanel.Buttons.OfType<BattlePassButton>().FirstOrDefault() is { } club)
            return she.Follow(club);
        if (PicnicBoardScreen.IsWanted && !SensiblePlayer.IsHeldUp && view.EventsPanel.Buttons.OfType<AdditionalGridEventButton>().FirstOrDefault() is { } picnic)
            return she.Follow(picnic);
        if (StoryPlay.IsWorthTheWay(she) && !SensiblePlayer.IsHeldUp)
            return FollowBadge(she, view, view.ChatButton);
        if (ConstantsConfig.IsDefaultFlow && ItemNotificationManager.TikTok.Amount > 0 && view.TikTokButton.IsUnlocked && !she.AwaitsContent && !SensiblePlayer.IsHeldUp)
            return FollowBadge(she, view, view.TikTokButton);
        if (CollectionsScreen.IsWanted && view.CollectionButton.IsUnlocked && !SensiblePlayer.IsHeldUp)
            return FollowBadge(she, view, view.CollectionButton);
        if (MissionPlay.IsDue(she) && !SensiblePlayer.IsHeldUp)
            return MissionPlay.MoveAtHome(she, view);
        // The house may return null for no move. Then a wanted skin is next, if its button is
        // unlocked and no content is awaited, and the board is what remains.
        return HousePlay.MoveAtHome(she, view) ?? (SkinsScreen.Wanted is not null && view.LookButton.IsUnlocked && !she.AwaitsContent ? she.Follow(view.LookButton) : GoToBoard(she, view));
    }

    private static async Task GoToBoard(SensiblePlayer she, MainPage home)
    {
        // The last resort has nothing after it, so a missing, hidden or disabled play button is
        // reported as a finding at once.
        if (home.PlayButton is not { Object.Active: true, Collider.Enabled: true })
            throw new Finding("The main page shows nothing to do next");
        await she.Follow(home.PlayButton);
    }
}
