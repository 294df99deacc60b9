/*
 * Checks how missions are bought, paid for and run in the flows that have them. Tests rewrite the
 * current mission's price, type or data id in place, then act through MissionsManager or the
 * buttons and look at the purse, the board's tokens and the page that opens. Where a mission leads
 * depends on its type: a story, a room or the TikTok page.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.MiniGames;
using Lumora.Story;

namespace Lumora.Tests;

public class MissionRunTests : HomeTest
{
    /// <summary>
    /// Looked up anew at each use, so it can name another mission once the current one is
    /// completed. Keep it in a local where a test must stay with the same one.
    /// </summary>
    private static BaseMissionData Current => MissionsDataManager.GetCurrentMission()!;
    private static NextMissionButton Button => HouseManager.NextMissionButton!;

    [Test]
    public void AMissionIsBoughtOnlyForItsFullPriceAndOnlyOnce() => AtHome(async () =>
    {
        Current.Price = new() { GameResource = new(new(30, Currency.Bucks)) };
        Own(29, Currency.Bucks);
        await Reopen();
        await Player.See("29/30");
        Assert.That((MissionsManager.TryBuyMission(Current), PlayerDataManager.Bucks, ItemNotificationManager.Missions.Amount), Is.EqualTo((false, 29, 0)));

        Own(70, Currency.Bucks);
        // The second call reports success for a mission that is already bought, but must not
        // charge again: 70 less one price of 30 leaves 40.
        Assert.That(MissionsManager.TryBuyMission(Current) && MissionsManager.TryBuyMission(Current));
        Assert.That((PlayerDataManager.Bucks, Home.MissionsButton.NotificationView.CurrentValue), Is.EqualTo((40, 1f)));
        await Reopen();
        await Player.See("Go");
    }, GameFlowType.Linear);

    [TestCase(true)]
    [TestCase(false)]
    public void TokensThatWerePaidDoNotComeBack(bool onTheBoard) => AtHome(async () =>
    {
        // Four level 2 pies are saved and the price takes two, so two must remain. In the case on
        // the board the count is taken after leaving it, so a page that wrote its old tokens back
        // would be noticed.
        TrialBoard.Save("p2 p2 p2 (p2)");
        Current.Price = new() { Token = new() { TokenType = TokenType.Pie, Level = 2, Amount = 2 } };
        if (onTheBoard)
            await GoToBoard();
        Assert.That(MissionsManager.TryBuyMission(Current));
        if (onTheBoard)
            await GoHome();
        Assert.That(GameService.MainGameContainer.MergeDataManager.GetTokens().Count(static token => token is { Type: TokenType.Pie, Level: 2 }), Is.EqualTo(2));
    }, GameFlowType.Linear);

    [Test]
    public void WithoutABoardPlayRunsTheNextMissionForNothing() => AtHome(async () =>
    {
        var (mission, story) = (Current, EpisodeStorage.EpisodeList.First(static story => !story.IsEpisode));
        (mission.MissionType, mission.MissionDataId) = (MissionType.Episode, story.Id);
        await Player.Tap("Play");
        await Until(static () => StoryManager.IsRunning);
        Assert.That((mission.IsPurchased, story.IsLastSlicePurchased, StoryManager.Story), Is.EqualTo((true, true, story)));
    }, GameFlowType.Mergeless);

    [Test]
    public void AJobInTheHouseOpensItsRoom() => AtHome(async () =>
    {
        var task = Current.MissionDataId;
        await Pass(0.5);
        await Player.Tap("NextMissionButton");
        await Reach<RoomPage>();
        // The pattern yields the task id only if SwitchToEditOnBuy is false. With any other
        // parameter it gives null and the comparison fails.
        Assert.That(BasePage.GetPage<RoomPage>()!.ViewParam is { SwitchToEditOnBuy: false } param ? param.TaskToCompleteId : null, Is.EqualTo(task));
        Assert.That(Player.Find("NextMissionButton"), Is.Null);
    }, GameFlowType.Mergeless);

    [Test]
    public void ATicketThatIsHeldIsNotGainedAgain() => AtHome(async () =>
    {
        TikTokDataManager.GainTicket("LivingRoom");
        // The mission names the same room as the ticket already held, so the count must stay at
        // one while the page opens all the same.
        MissionsManager.RunMission(new() { MissionType = MissionType.ZIRO, MissionDataId = "LivingRoom" });
        Assert.That(TikTokDataManager.Tickets, Has.Count.EqualTo(1));
        await Reach<TikTokPage>();
    }, GameFlowType.Linear);

    [Test]
    public void TheHousesButtonHidesDuringWalksAndStaysAwayWithoutAMission() => AtHome(async () =>
    {
        // The walk is deliberately not awaited yet, because the button must be hidden while it is
        // under way.
        var walk = HouseManager.DoMoveGirlTo(Room.Hall, 1, isNew: false);
        Assert.That(Button.IsUnlocked, Is.False);
        await walk;
        await Pass(0.5);
        Assert.That((Button.IsUnlocked, Button.Object.Active), Is.EqualTo((true, true)));

        // No episode is called "Lost", so presenting the mission logs an error, which must be
        // announced beforehand. The button must still show its job.
        ExpectedErrors.Add("Cant find episode");
        (Current.MissionType, Current.MissionDataId) = (MissionType.Episode, "Lost");
        Button.Present();
        Assert.That(Player.Find("Job"), Is.Not.Null);
        // With all missions of the chapter completed there is no current one, and Present must
        // hide the button.
        MissionsDataManager.CurrentChapter!.Missions.ForEach(static mission => mission.IsCompleted = true);
        Button.Present();
        Assert.That((Button.IsUnlocked, Button.Object.Active), Is.EqualTo((false, false)));
    }, GameFlowType.Mergeless);

    [Test]
    public void AJobInAnotherRoomLeadsThereFirst([Values] bool fromTheBoard) => AtHome(async () =>
    {
        RoomManager.Unlock(Room.LivingRoom);
        RoomManager.SetCurrent(Room.LivingRoom);
        // Starts in another room and at stick 1, so that ending in the hall at stick 0 proves that
        // the mission led there.
        await HouseManager.DoMoveTo(Room.LivingRoom, 1, withGirl: true);
        if (fromTheBoard)
            await GoToBoard();
        var offered = false;
        // Subscribed before the mission runs, so that the selection of furniture, which marks the
        // arrival, cannot be missed.
        RoomPage.FurnitureSelected += () => offered = true;
        MissionsManager.RunMission(Current);
        await Until(() => offered);
        Assert.That((HouseManager.CurrentRoom, HouseManager.CurrentStickIndex), Is.EqualTo((Room.Hall, 0)));
    }, GameFlowType.Linear);
}
