namespace Lumora.Merge;

/// <summary>A generator that never recharges: after its last charge it shrinks and leaves the board.</summary>
public sealed class TokenParentDisposable : GeneratorToken
{
    private const float ShrinkTime = 0.3f;

    private bool _isHiding;

    public DisposableParentConfig ParentConfig => (DisposableParentConfig)TokenConfig!;
    public DisposableParentTokenModifier Modifier { get; private set; } = null!;

    public override bool HasCharges => Modifier.ChargesLeft > 0;
    public override bool CanBeMerged => !_isHiding;
    public override bool CanDrag => !_isHiding;
    protected override bool IsParentSellAllowed => true;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        (Modifier, _isHiding) = ((DisposableParentTokenModifier)tokenData.Modifier!, false);
        base.Init(tokenData, gameController);
        UpdateGlow();
    }

    public override void OnSetupOnGrid()
    {
        base.OnSetupOnGrid();
        // The page closed before it had gone.
        if (!HasCharges)
            Dispose();
    }

    public override void UpdateBoosters()
    {
        base.UpdateBoosters();
        UpdateGlow();
    }

    public override void ChargeSpent(bool hasFreeCharges)
    {
        if (!hasFreeCharges && --Modifier.ChargesLeft < 1)
            Dispose();
    }

    public override ButtonsFlowParams? GetInfoPanelParams() => _isHiding ? null : base.GetInfoPanelParams();

    private void Dispose()
    {
        if (_isHiding)
            return;
        _isHiding = true;
        Wrapper.DragEnabled = false;
        Wrapper.Disable();
        UpdateInfo();
        Transform.DOScaleXY(0, ShrinkTime).With(Eases.InBack).OnCompleted(() => GameController.Grid.Remove(this, release: true));
    }
}
