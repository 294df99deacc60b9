using Lumora.Data;

namespace Lumora.Events;

/// <summary>The Harbour Cup.</summary>
public sealed class CupEvent : LiveEvent
{
    public override string Feature => FeatureNames.ChampionsCupEvent;
    public override Action Start => ChampionsCupEventManager.Init;

    public override IEnumerable<IMainPageOpeningAction> Invitations => [new ChampionsCupEventStartAction()];
    public override IEnumerable<IMainPageOpeningAction> Results => [new ChampionsCupEventEndAction()];

    /// <summary>Adds the cup's button at home. Once the player has unlocked the cup, the button is always there.</summary>
    public override void AddButton(EventsPanel panel)
    {
        if (FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.ChampionsCupEventBadge))
            panel.Add<ChampionsCupEventButton>(static () => true, static button => button.SetData(ChampionsCupEventManager.Timer));
    }
}
