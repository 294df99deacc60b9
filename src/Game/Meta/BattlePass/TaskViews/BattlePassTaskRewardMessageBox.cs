namespace Lumora.Meta;

/// <summary>Shows the points that quests have just paid, and lets them fly into the club.</summary>
public sealed class BattlePassTaskRewardMessageBox : MessageBox<BattlePassTaskRewardMessageBox.BattlePassRewardParam>
{
    public sealed class BattlePassRewardParam : ViewParam
    {
        public int Amount { get; init; }
    }

    private const double ShowTime = 1;

    [Stored] private Transform _iconTransform = null!;
    [Stored] private Text _amountText = null!;
    [Stored] private ParticleSystem _vfx = null!;
    [Stored] private AnimationsSet _animationsSet = null!;

    /// <summary>Does nothing, because the box closes by itself.</summary>
    public override void BackPressed() { }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        _animationsSet.Hide();
        base.OnOpenStart(viewParam);
        _vfx.Play();
        _amountText.Value = $"+{ViewParam.Amount}";
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        FlyOn().Forget();
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        _vfx.Stop();
    }

    protected override void OnCloseComplete()
    {
        _vfx.Clear();
        base.OnCloseComplete();
    }

    private async Task FlyOn()
    {
        await Wait.Seconds(ShowTime, Alive);
        // The club may have closed with its season. The points are in the record all the same.
        if (BasePopup.IsOpen<BattlePassPopup>() && BasePopup.Get<BattlePassPopup>() is { } club)
            club.PlayParticlesFx(_iconTransform.Position, ViewParam.Amount).Forget();
        Close();
    }
}
