namespace Lumora.Meta;

/// <summary>The counter of the season's points, to which won points fly.</summary>
public sealed class BattlePassProgressBar : AnimatedCurrencyIndicator
{
    /// <summary>Whether this counter shows the points beyond the last level.</summary>
    [Stored] private bool _isExtra;

    /// <summary>The place that won points fly to. Without one they fly to the counter.</summary>
    public Transform? Target { get; set; }

    public override int CurrencyValue => _isExtra ? BattlePassDataManager.PassData.ExtraRewardProgress : BattlePassDataManager.CurrentProgress;

    protected override string FxName => "FlightLikes";
    protected override bool UseUniversalTrail => true;
    protected override SoundClip? Sound => Sounds.UI.crystal_fly;
    protected override SoundClip? MovedOnSound => Sounds.UI.crystal_count;

    protected override Vector3 LandingFrom(Vector3 start) => Target != null ? Target.Position : base.LandingFrom(start);
}
