namespace Lumora.Merge;

/// <summary>The tooltip as plain text. Subclasses add pictures below the text, and the box is as high as both need.</summary>
public class TokenInfoTooltipBaseFlow : Component
{
    private const float Padding = 0.55f, Gap = 0.25f;
    /// <summary>How far from the middle of the screen the box may reach, in units of the world.</summary>
    private const float Reach = 7.85f;
    /// <summary>The smallest distance between the tooltip's tail and the sides of its box, which has round corners.</summary>
    private const float Corner = 1.05f;
    /// <summary>How far the tooltip's tail reaches into the box, so that it covers the outline there.</summary>
    private const float TailOverlap = 0.27f;

    [Stored] private Transform _infoContainer = null!;
    [Stored] private Image _background = null!, _tail = null!;
    [Stored] private Text _tooltipLabel = null!;
    [Stored] private Transform _pictures = null!;
    [Stored] private float _baseBackgroundSizeX, _baseLabelSizeX;
    /// <summary>How far from the edges of the box the tail stays, as long as the screen has room for that.</summary>
    [Stored] private float _margin = Corner;

    protected Transform Pictures => _pictures;

    public void Init(BaseToken token) => Lay(token.ToolTip(), Fill(token.TokenData), 1, isDown: false);
    public void Init(TokenData token, float scale, bool isDown) => Lay(TokensConfig.GetConfig(token.Type, token.Level)?.ToolTip() ?? "", Fill(token), scale, isDown);
    public void Init(string label, float scale, bool isDown) => Lay(label, Vector2.Zero, scale, isDown);

    /// <summary>Returns the pictures to the pool from which <see cref="Fill"/> has taken them.</summary>
    public virtual void Clear() { }

    /// <summary>Places the token's pictures around the middle of <see cref="Pictures"/>, and returns the size that they need.</summary>
    protected virtual Vector2 Fill(TokenData token) => Vector2.Zero;

    private void Lay(string label, Vector2 pictures, float scale, bool isDown)
    {
        _tooltipLabel.Boundary = _tooltipLabel.Boundary with { X = _baseLabelSizeX * scale };
        _tooltipLabel.Value = label.Trim();
        var textHeight = _tooltipLabel.TextSize.Y;
        Vector2 size = new(MathF.Max(_baseBackgroundSizeX * scale, pictures.X + 2 * Padding), 2 * Padding + textHeight + (pictures.Y > 0 ? Gap + pictures.Y : 0));
        _background.Size = size;
        _tooltipLabel.Transform.SetLocalPositionY((size.Y - textHeight) / 2 - Padding + 0.05f);
        _pictures.SetLocalPositionY((pictures.Y - size.Y) / 2 + Padding + 0.05f);
        RecalculatePositions(size, isDown);
    }

    // The box stands in the middle of the screen if the tail reaches it there, otherwise as near to that as it can.
    private void RecalculatePositions(Vector2 size, bool isDown)
    {
        var (anchor, half, side) = (Transform.Position.X, size.X / 2, isDown ? -1 : 1);
        var x = Within(anchor + Within(-anchor, half - _margin), Reach - half) - anchor;
        _infoContainer.LocalPosition = new(x, side * (_tail.Size.Y - TailOverlap + size.Y / 2), 0);
        _tail.Transform.SetLocalPositionX(x + Within(-x, half - Corner)).SetLocalPositionY(side * _tail.Size.Y / 2);
        _tail.FlipY = isDown;

        static float Within(float value, float limit) => Math.Clamp(value, -MathF.Max(limit, 0), MathF.Max(limit, 0));
    }
}
