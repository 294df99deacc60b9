namespace Lumora.Merge;

/// <summary>A generator that stays on the board when it has no charges left. A mark at its corner shows whether it can produce.</summary>
public abstract class LastingGenerator : GeneratorToken, ITokenStateChanged
{
    /// <summary>The container of the mark that shows whether the generator can produce, and of what covers the mark while it cannot.</summary>
    [Stored] private Transform _indicator = null!;

    private Tween? _punch;

    public event Action? StateChanged;

    /// <summary>
    /// Whether the generator may be sold. If it has the highest level that the player has reached and is the only one of that level, it may not.
    /// </summary>
    protected override bool IsParentSellAllowed =>
        base.IsParentSellAllowed && (DataManager.FindAll(Type, Level).Count > 1 || Level < DataManager.GetMaxUnlockedLevel(Type));

    public override void UpdateBoosters()
    {
        base.UpdateBoosters();
        UpdateIndicator(true).Forget();
    }

    public void UpdateBoostersVFX()
    {
        Glow.PlayBoosterVfx(IsBoosted);
        if (IsBoosted)
            UpdateIndicator(true).Forget();
    }

    public override void RestartVfx() => UpdateIndicator(true).Forget();

    /// <summary>
    /// Updates the generator's glow, and the mark that shows whether it can produce. If this is animated, the task ends after the animation.
    /// </summary>
    public Task UpdateIndicator(bool animated)
    {
        UpdateGlow();
        ShowEmpty(!HasCharges);
        if (!animated)
        {
            UpdateInfo();
            return Task.CompletedTask;
        }
        var earlier = _punch;
        var punch = _punch = _indicator.Change();
        earlier?.Kill();
        return punch.Ended(Alive);
    }

    protected override Transform FadingPart => _indicator;

    public override void OnReleased()
    {
        (_indicator.LocalScale, _indicator.Opacity) = (Vector3.One, 1);
        base.OnReleased();
    }

    protected abstract void ShowEmpty(bool isEmpty);
    protected void RaiseStateChanged() => StateChanged.Raise();
}
