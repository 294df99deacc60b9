using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora;

/// <summary>A counter that is 1 while the current mission can be started.</summary>
public sealed class MissionsItemNotification : BaseItemNotification
{
    protected override void Subscribe()
    {
        PlayerDataManager.CurrencyChanged += Recalculate;
        GameController.PostUpdateStatic += Recalculate;
        MissionsDataManager.ChapterUpdated += Recalculate;
        MissionsDataManager.MissionBought += _ => Recalculate();
        MissionsDataManager.MissionCompleted += _ => Recalculate();
        EpisodesContentDownloader.EpisodeDownloaded += _ => Recalculate();
        EpisodesContentDownloader.Initialized += Recalculate;
    }

    protected override void Recalculate()
    {
        if (ConstantsConfig.IsLinearFlow && MissionsDataManager.GetCurrentMission() is { } mission)
            Judge(mission).Forget();
        else
            Amount = 0;
    }

    private async Task Judge(BaseMissionData mission)
    {
        var isHere = mission.MissionType != MissionType.Episode || await EpisodesContentDownloader.IsDownloaded(mission.MissionDataId);
        var (have, need) = mission.GetProgressData();
        Amount = isHere && (mission.IsPurchased || have >= need) ? 1 : 0;
    }
}
