using Lumora.Data;
using Lumora.Merge;
using Lumora.MiniGames;

namespace Lumora.House;

/// <summary>Pays the rewards that a room's progress has reached.</summary>
public static class RoomRewards
{
    /// <summary>
    /// Pays what a task has reached: the rewards above the saved progress and up to the new one. Returns what a room box has dropped.
    /// </summary>
    /// <param name="paid">Called for each paid reward, with the room, the reward's index, the number of rewards and the reward.</param>
    public static List<RoomBoxDrop> PayReached(Room room, Action<Room, int, int, BaseReward> paid)
    {
        DataFolder.WriteTogether();
        var (saved, progress, rewards) = (HouseDataManager.RoomProgress(room), room.CurrentProgress(), room.Rewards() ?? []);
        List<RoomBoxDrop> drops = [];
        foreach (var (index, reward) in rewards.Index())
            if (reward is null)
                Log.Error($"[House] Reward {index} of {room} is missing");
            else if (saved < reward.Progress && reward.Progress <= progress && Pay(room, reward, drops))
                paid(room, index, rewards.Length, reward);
        HouseDataManager.SetRoomProgress(room, progress);
        return drops;
    }

    /// <summary>
    /// Pays the rewards that are reached and were never collected, and returns what a room box has dropped. Null when no reward is due.
    /// </summary>
    public static List<RoomBoxDrop>? PayMissed(Room room)
    {
        var progress = room.CurrentProgress();
        var due = Array.FindAll(room.Rewards() ?? [], reward => reward?.Progress <= progress && !HouseDataManager.IsRewardCollected(room, reward.ID));
        if (due.Length == 0)
            return null;
        DataFolder.WriteTogether();
        List<RoomBoxDrop> drops = [];
        foreach (var reward in due)
            Pay(room, reward, drops);
        HouseDataManager.SetRoomProgress(room, progress);
        return drops;
    }

    /// <summary>Pays the tickets of rooms that were finished before rooms paid any.</summary>
    public static void PayMissedTickets()
    {
        if (!ConstantsConfig.IsDefaultFlow)
            return;
        foreach (var room in HouseStorage.GetRooms().Where(static room => room.IsCompleted()))
            foreach (var ticket in (room.Rewards() ?? []).OfType<TikTokReward>().Where(ticket => !HouseDataManager.IsRewardCollected(room, ticket.ID)))
            {
                DataFolder.WriteTogether();
                Pay(room, ticket, []);
            }
    }

    private static bool Pay(Room room, BaseReward reward, List<RoomBoxDrop> drops)
    {
        if (reward is RoomReward)
            RoomManager.CompleteRoom(room);
        // The flows with missions pay for those instead.
        if (!ConstantsConfig.IsDefaultFlow)
            return true;
        var isPaid = Give(reward, drops);
        if (!isPaid)
            Log.Error($"[House] The reward {reward.ID} of {room} cannot be paid");
        HouseDataManager.CollectReward(room, reward);
        return isPaid;
    }

    private static bool Give(BaseReward reward, List<RoomBoxDrop> drops)
    {
        switch (reward)
        {
            case TikTokReward ticket when TikTokStorage.FindTicket(ticket.LootId) is not null:
                TikTokManager.GainTicket(ticket.LootId);
                return true;
            case RoomReward box when TokensConfig.FindCustomRoomBox(box.LootId) is { } content:
                content.ApplyReward();
                drops.AddRange(content.Drop);
                return true;
            case TokenReward token when TokensConfig.GetConfig(token.Type, token.Level) is not null:
                GameService.MainGameContainer.MergeRewardManager.AddReward(new(token.Type, token.Level, token.LootId));
                return true;
            case CurrencyReward money when Enum.IsDefined(money.Currency):
                PlayerDataManager.Adjust(money.Amount, money.Currency, GamePlacement.RoomPage_ProgressionReward, CurrencyBarUpdateType.None);
                return true;
            default:
                return false;
        }
    }
}
