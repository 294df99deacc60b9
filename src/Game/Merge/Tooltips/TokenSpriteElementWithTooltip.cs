/*
 * Remembers the token whose picture was last requested and, on a tap, has the shared tooltip
 * explain it.
 */
using Lumora.Tutorials;

namespace Lumora.Merge;

/// <summary>A token's picture that shows a tooltip when it is tapped.</summary>
public sealed class TokenSpriteElementWithTooltip : TokenSpriteElement, IClickable
{
    [Stored] private bool _disableOnTutorial;

    private TokenType _tokenType;
    private int _tokenLevel;

    public bool IsClickEnabled { get; set; } = true;

    public void OnClick()
    {
        if (!IsClickEnabled || (_disableOnTutorial && TutorialController.IsRunning) || _tokenType is TokenType.LevelDownFirework or TokenType.CheckmarkFirework)
            return;
        // From a message box the tooltip keeps that layer; from elsewhere it takes the popup's.
        TooltipManager.DoShow(new()
        {
            Type = _tokenType,
            Level = _tokenLevel,
            Bounds = TooltipParams.BoundsOf(Icon.Transform, IconSize),
            Layer = Object.Layer == LayerHelper.MessageBox ? LayerHelper.MessageBox : LayerHelper.Popup,
        }, -15);
    }

    /// <summary>
    /// The base class calls this before it awaits the picture, so a tap during loading already
    /// explains the new token.
    /// </summary>
    protected override void OnLoadStarted(TokenType type, int level) => (_tokenType, _tokenLevel) = (type, level);
}
