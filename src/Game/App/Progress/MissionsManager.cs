using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.MiniGames;
using Lumora.Online;
using Lumora.Story;

namespace Lumora;

/// <summary>Buys and runs the missions that take the place of free choice outside the default flow.</summary>
public static class MissionsManager
{
    /// <summary>Without a price: for the flow without a board.</summary>
    public static void RunNextMission()
    {
        if (MissionsDataManager.GetCurrentMission() is not { } mission)
        {
            Log.Error("Current Mission is null");
            return;
        }
        MissionsDataManager.OnMissionBought(mission);
        RunMission(mission);
    }

    public static void RunMission(BaseMissionData mission)
    {
        Analytics.TrackLevelStarted(mission);
        switch (mission.MissionType)
        {
            case MissionType.Episode:
                RunEpisode(mission.MissionDataId);
                break;
            case MissionType.RoomTask:
                RunRoomTask(mission).Forget();
                break;
            case MissionType.ZIRO:
                RunTrend(mission.MissionDataId);
                break;
            default:
                throw new ArgumentException($"Unknown mission type {mission.MissionType}");
        }
    }

    /// <summary>Whether it is bought now. A player who is short of the price pays nothing.</summary>
    public static bool TryBuyMission(BaseMissionData mission)
    {
        if (mission.IsPurchased)
            return true;
        var (have, need) = mission.GetProgressData();
        if (have < need)
            return false;

        DataFolder.WriteTogether();
        var token = mission.Price.Token;
        if (mission.Price.GameResource.Currency != Currency.Unknown)
            PlayerDataManager.Spend(mission.Price.GameResource, GamePlacement.MissionsToDoPopup, CurrencyBarUpdateType.Apply);
        else if (need > 0)
            GameService.MainGameContainer.RemoveTokens(token.TokenType, token.Level, token.Amount);
        MissionsDataManager.OnMissionBought(mission);
        return true;
    }

    private static void RunEpisode(string id)
    {
        if (EpisodeStorage.FindConfig(id) is not { } episode)
        {
            Log.Error("Cant find episode");
            return;
        }
        if (!episode.IsLastSlicePurchased)
            NarrativeDataManager.UnlockLastEpisodeSlice(episode);
        StoryManager.RunStory(episode, episode.LastUncompletedSliceIndex);
    }

    private static async Task RunRoomTask(BaseMissionData mission)
    {
        // From the board the house is not there, and the page would bring it at the room that is being worked on.
        if (!HouseManager.IsLoaded && mission.MissionRoom != RoomManager.CurrentRoom)
            await HouseManager.LoadBehindCurtain();
        if (HouseManager.IsLoaded && HouseManager.CurrentRoom != mission.MissionRoom)
            await HouseManager.DoMoveTo(mission.MissionRoom, -1, withGirl: false);
        // Home shows how far a room is that is on its way. The room page would only lead back there.
        if (await HouseManager.IsDownloaded(mission.MissionRoom))
            PageManager.Open<RoomPage>(new RoomPage.RoomPageParams { TaskToCompleteId = mission.MissionDataId, SwitchToEditOnBuy = false });
        else
            await TransitionManager.Reach<MainPage>();
    }

    private static void RunTrend(string ticket)
    {
        if (!TikTokDataManager.Tickets.Contains(ticket))
            TikTokManager.GainTicket(ticket);
        TikTokManager.TryRunTiktok();
    }
}
