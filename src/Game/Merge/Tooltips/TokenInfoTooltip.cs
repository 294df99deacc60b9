using System.Diagnostics.CodeAnalysis;

namespace Lumora.Merge;

/// <summary>A speech bubble that explains a token. Its origin is the tip of its tail.</summary>
public sealed class TokenInfoTooltip : Element
{
    [Stored] private BaseUiAnimation _tooltipAnimation = null!;
    /// <summary>The area that takes the next tap. It covers the screen wherever the tooltip stands.</summary>
    [Stored] private BaseButton _touchArea = null!;
    [Stored] private TokenInfoTooltipBaseFlow _baseFlow = null!;
    [Stored] private TokenInfoTooltipExtendedFlow _extendedFlow = null!;
    [Stored] private TokenInfoTooltipParentFlow _parentFlow = null!;

    public event Action? Clicked;

    public bool IsTooltipShown
    {
        get;
        private set
        {
            field = value;
            _touchArea.SetVisible(value);
        }
    }

    /// <summary>Explains one token in its present state. The tip of the speech bubble points at this object's position.</summary>
    public void DoShow(BaseToken token)
    {
        SetFlow(_extendedFlow.CanBeShown(token.TokenData) ? _extendedFlow : _baseFlow).Init(token);
        DoShow();
    }

    /// <summary>Explains a kind of token in general, whatever the state of a single one.</summary>
    public void DoShow(BaseTokenConfig config, float scale, int layer, bool isDown)
    {
        var token = config.CreateData();
        Object.SetLayer(layer, withChildren: true);
        SetFlow(TokenInfoTooltipParentFlow.CanBeShown(token) ? _parentFlow : _extendedFlow.CanBeShown(token) ? _extendedFlow : _baseFlow).Init(token, scale, isDown);
        DoShow();
    }

    public void DoShow(string label, float scale, int layer, bool isDown)
    {
        Object.SetLayer(layer, withChildren: true);
        SetFlow(_baseFlow).Init(label, scale, isDown);
        DoShow();
    }

    public void Hide()
    {
        IsTooltipShown = false;
        _tooltipAnimation.Hide();
        SetFlow(null);
    }

    public Task DoHide()
    {
        IsTooltipShown = false;
        return _tooltipAnimation.DoHide(0);
    }

    protected override void OnWake() => _touchArea.Click += () => Clicked.Raise();

    private void DoShow()
    {
        IsTooltipShown = true;
        _tooltipAnimation.Hide();
        _tooltipAnimation.DoShow(0).Forget();
    }

    [return: NotNullIfNotNull(nameof(chosen))]
    private TokenInfoTooltipBaseFlow? SetFlow(TokenInfoTooltipBaseFlow? chosen)
    {
        foreach (var flow in (ReadOnlySpan<TokenInfoTooltipBaseFlow>)[_baseFlow, _extendedFlow, _parentFlow])
        {
            flow.Clear();
            flow.Object.SetActive(flow == chosen);
        }
        return chosen;
    }
}
