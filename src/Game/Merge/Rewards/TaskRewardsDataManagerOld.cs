using Lumora.Data;
using ProtoBuf;

namespace Lumora.Merge;

/// <summary>The reward queue as earlier versions saved it, for the migration to empty. It has no cloud copy: the current queue has its key.</summary>
public sealed class TaskRewardsDataManagerOld(string boardName) : BaseDataManager<TaskRewardsData>
{
    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash(boardName + "_TaskRewardsDataManager");
    /// <summary>The file's name from the time when there was only one board.</summary>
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
