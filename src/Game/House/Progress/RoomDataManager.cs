/*
 * Answers questions about one room from its loaded record, and writes that record after each
 * change. The queries for tasks and furniture look entries up without adding any; only
 * GetFurnitureData adds one. Methods that change something alter the record in memory first and
 * then save it, and HouseDataManager raises its events after they return.
 */
using Lumora.Data;

namespace Lumora.House;

/// <summary>The saved record of one room, in a file of its own. Changes go through <see cref="HouseDataManager"/>, which announces them.</summary>
public sealed class RoomDataManager(Room room) : CloudSavableDataManager<RoomData>
{
    public Room Room { get; } = room;
    /// <summary>
    /// The key ends in the name of the enum member and the file name is a hash of the key, so
    /// renaming a member of Room would cut that room off from its saved record.
    /// </summary>
    public override string NewDataKey => $"{base.NewDataKey}_{Room}";
    public override string RelativeFilePath => field ??= EncryptionUtilities.GetMD5Hash(NewDataKey);

    public bool IsUnlocked => Data.IsUnlocked;
    public bool IsCompleted => Data.IsCompleted;
    public int CompletedTasksCount => Data.TaskResults.Count;

    public float RoomProgress
    {
        get => Data.Progress;
        set
        {
            Data.Progress = value;
            Save();
        }
    }

    public bool IsRoomTaskCompleted(string id) => Data.TaskResults.ContainsKey(id);
    /// <summary>
    /// The -1 keeps a missing result apart from a stored 0, and RoomManager.Rating gets a rate of 0
    /// for it.
    /// </summary>
    public int GetRoomTaskResult(string id) => Data.TaskResults.GetValueOrDefault(id, -1);
    public List<string> GetCompletedIds() => [.. Data.TaskResults.Keys];
    public bool IsRewardCollected(string id) => Data.CollectedTasks.Contains(id);
    public bool IsFurniturePurchased(string tag, int index) => Data.Furniture.GetValueOrDefault(tag)?.PurchasedSkins.Contains(index) ?? false;
    public int GetOwnedFurnitureCount(string tag) => Data.Furniture.GetValueOrDefault(tag)?.PurchasedSkins.Count ?? 0;

    /// <summary>Finds the record of a piece of furniture, or makes a new one, which reaches the file with the next save.</summary>
    public FurnitureData GetFurnitureData(string tag) => Data.Furniture.TryGetValue(tag, out var data) ? data : Data.Furniture[tag] = new();

    public void Unlock()
    {
        Data.IsUnlocked = true;
        Save();
    }

    public void Complete()
    {
        Data.IsCompleted = true;
        Save();
    }

    public void CompleteTask(string id, int result)
    {
        // Completing a task again replaces its result and leaves the count unchanged.
        Data.TaskResults[id] = result;
        Save();
    }

    public void CollectReward(string rewardId)
    {
        Data.CollectedTasks.Add(rewardId);
        Save();
    }

    public void ClearRewards()
    {
        Data.CollectedTasks.Clear();
        Save();
    }

    public void PurchaseRoomFurniture(string tag, int index)
    {
        GetFurnitureData(tag).PurchasedSkins.Add(index);
        // This also saves, so ownership and selection are written together.
        UseRoomFurniture(tag, index);
    }

    public void UseRoomFurniture(string tag, int index)
    {
        GetFurnitureData(tag).SelectedSkin = index;
        Save();
    }

    public void SetData(RoomData roomData)
    {
        Data = roomData;
        Save();
    }
}
