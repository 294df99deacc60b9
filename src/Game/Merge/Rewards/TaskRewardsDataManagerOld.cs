using Lumora.Data;
using ProtoBuf;

namespace Lumora.Merge;

/// <summary>
/// The reward queue as earlier versions saved it. Its tokens are moved to the present queue. It is not saved in the cloud, because the present queue
/// uses its key there.
/// </summary>
public sealed class TaskRewardsDataManagerOld(string boardName) : BaseDataManager<TaskRewardsData>
{
    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash(boardName + "_TaskRewardsDataManager");
    /// <summary>The name of the file in which the queue was saved when the game had only one board.</summary>
    public string OldRelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash("TaskRewardsDataManager");
    public bool IsEventManager => boardName != GameService.MainContainerId;
    public List<TaskItemData> Rewards => Data.Rewards;

    protected override TaskRewardsData? Load() => base.Load() ?? (IsEventManager ? null : Storage.LoadData<TaskRewardsData>(OldRelativeFilePath));
}

[ProtoContract]
public sealed class TaskRewardsData
{
    [ProtoMember(1)] public List<TaskItemData> Rewards = [];
}
