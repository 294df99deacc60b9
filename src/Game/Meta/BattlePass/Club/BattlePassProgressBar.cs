namespace Lumora.Meta;

/// <summary>Counts the season's points, and is where won ones fly to.</summary>
public sealed class BattlePassProgressBar : AnimatedCurrencyIndicator
{
    /// <summary>Counts what goes beyond the last level.</summary>
    [Stored] private bool _isExtra;

    /// <summary>Where the light is needed, if that can be seen. Otherwise they fly to the counter.</summary>
    public Transform? Target { get; set; }

    public override int CurrencyValue => _isExtra ? BattlePassDataManager.PassData.ExtraRewardProgress : BattlePassDataManager.CurrentProgress;

    protected override string FxName => "FlightLikes";
    protected override bool UseUniversalTrail => true;
    protected override Vector3 Landing => Target != null ? Target.Position : base.Landing;
    protected override SoundClip? Sound => Sounds.UI.crystal_fly;
    protected override SoundClip? MovedOnSound => Sounds.UI.crystal_count;
}
