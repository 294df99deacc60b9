using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.MiniGames;
using Lumora.Online;
using Lumora.Story;

namespace Lumora;

/// <summary>Buys and starts missions, which replace the free choice of stories and rooms outside the default flow.</summary>
public static class MissionsManager
{
    /// <summary>Starts the current mission without payment. It serves the flow without a board.</summary>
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

    /// <summary>Buys the mission and returns whether it is bought now. Nothing is spent if the player cannot pay the whole price.</summary>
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
        // Coming from the board, the house is not loaded, and the page would load it at the room that is being furnished.
        if (!HouseManager.IsLoaded && mission.MissionRoom != RoomManager.CurrentRoom)
            await HouseManager.LoadBehindCurtain();
        if (HouseManager.IsLoaded && HouseManager.CurrentRoom != mission.MissionRoom)
            await HouseManager.DoMoveTo(mission.MissionRoom, -1, withGirl: false);
        // The main page shows the progress of a room that is still being downloaded. The room's page would only lead back there.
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
