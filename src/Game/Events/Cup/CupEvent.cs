using Lumora.Data;

namespace Lumora.Events;

/// <summary>The Harbour Cup.</summary>
public sealed class CupEvent : LiveEvent
{
    public override string Feature => FeatureNames.ChampionsCupEvent;
    public override Action Start => ChampionsCupEventManager.Init;

    public override int Turn => 6;
    /// <summary>It alone shows the last season before the next one.</summary>
    public override IEnumerable<IMainPageOpeningAction> Invitations => [new ChampionsCupEventEndAction(), new ChampionsCupEventStartAction()];

    /// <summary>It stands there all year, from the first opening of the page after its feature's.</summary>
    public override EventButton Button
    {
        get
        {
            var isUnlocked = FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.ChampionsCupEventBadge);
            return EventButton.For<ChampionsCupEventButton>(() => isUnlocked, static () => ChampionsCupEventManager.Timer?.TimeLeft, static cup =>
            {
                cup.SetData(ChampionsCupEventManager.Timer);
                return Task.CompletedTask;
            });
        }
    }
}
