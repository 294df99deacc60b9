namespace Lumora.Merge;

/// <summary>Shows the tooltip that all pictures of rewards share. There is only one at a time, so a new request replaces the last one.</summary>
public static class TooltipManager
{
    private static TokenInfoTooltip? _tooltip;
    // The number of the last call that showed or hid the tooltip. A request that has waited goes on only if it is still the last one.
    private static int _turn;

    /// <summary>Raised by a tap while the shared tooltip is shown. All listeners are removed when the tooltip is hidden.</summary>
    public static event Action? Clicked;
    public static event Action? Shown, Hidden;

    public static bool IsShown => _tooltip != null;

    /// <summary>Shows the shared tooltip as requested. Nothing happens for a token that has no tooltip text.</summary>
    /// <param name="z">The depth of the tooltip in the world. At -15 it is in front of everything in a popup.</param>
    public static void DoShow(TooltipParams param, float z) => Show(param, z).Forget();

    public static void DoHide()
    {
        if (_tooltip == null)
            return;
        var tooltip = _tooltip;
        (_tooltip, Clicked) = (null, null);
        _turn++;
        tooltip.Clicked -= OnClicked;
        InputManager.BackKeyPressed -= DoHide;
        GiveBack(tooltip).Forget();
    }

    private static async Task Show(TooltipParams param, float z)
    {
        var config = TokensConfig.GetConfig(param.Type, param.Level);
        if (string.IsNullOrEmpty(param.Label) && string.IsNullOrEmpty(config?.ToolTip()))
            return;
        var turn = ++_turn;
        Clicked += param.Action;
        if (_tooltip == null)
            _tooltip = Borrow();
        else
            await _tooltip.DoHide();
        if (turn != _turn || _tooltip == null)
            return;

        var (centre, halfHeight) = (param.Bounds.Center, param.Bounds.Size.Y / 2);
        var isDown = centre.Y > 0;
        _tooltip.Position = new(centre.X, centre.Y + (isDown ? -halfHeight : halfHeight), z);
        if (string.IsNullOrEmpty(param.Label))
            _tooltip.DoShow(config!, param.Scale, param.Layer, isDown);
        else
            _tooltip.DoShow(param.Label, param.Scale, param.Layer, isDown);
        CameraManager.AddCameraRequest(_tooltip);
        Shown.Raise();
    }

    private static TokenInfoTooltip Borrow()
    {
        var tooltip = MergePool.GetShared<TokenInfoTooltip>("TokenInfoTooltip")!;
        tooltip.Hide();
        tooltip.Clicked += OnClicked;
        // The back key closes what the tooltip points at, so the tooltip must go too.
        InputManager.BackKeyPressed += DoHide;
        return tooltip;
    }

    private static async Task GiveBack(TokenInfoTooltip tooltip)
    {
        await tooltip.DoHide().WaitAsync(Game.Running);
        CameraManager.RemoveCameraRequest(tooltip, LayerHelper.Popup);
        CameraManager.RemoveCameraRequest(tooltip, LayerHelper.MessageBox);
        MergePool.Release(tooltip);
        Hidden.Raise();
    }

    private static void OnClicked() => Clicked.Raise();
}
