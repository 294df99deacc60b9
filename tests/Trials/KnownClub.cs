using Lumora.Meta;

namespace Lumora.Trials;

/// <summary>The Lantern Club. It is no event, but its seasons begin and end like one.</summary>
public sealed class KnownClub : KnownEvent
{
    public override string Name => "club";

    public override bool IsOn() => BattlePassDataManager.InProgress;
    public override TimeSpan? Left() => BattlePassDataManager.Timer.TimeLeft;
    public override DateTime End() => BattlePassDataManager.EndTime;
    public override long Points() => BattlePassDataManager.CurrentProgress;
    public override long Prizes() => BattlePassDataManager.PassData.LevelsProgresses.Values.Sum(static level => (level.IsFreeCollected ? 1 : 0) + (level.IsPremiumCollected ? 1 : 0));
    public override string File() => BattlePassDataManager.Instance.RelativeFilePath;
}
