namespace Lumora.Meta;

/// <summary>Makes the letter as short as a short message, and lets a long message scroll.</summary>
public sealed class MailPopupResizer : Component
{
    [Stored] private Image _backgroundImage = null!;
    [Stored] private Transform _topBlockTransform = null!, _bottomBlockTransform = null!;
    [Stored] private ScrollableTextView _scrollableTextView = null!;

    // How much the letter is shortened, in units of the world. It stays loaded, and the next message starts from this state.
    private float _shortenedBy;

    public void Init()
    {
        var window = _scrollableTextView.Get<BoxCollider2D>()!;
        var free = window.Size.Y - _scrollableTextView.Text.Boundary.Y;
        window.Enabled = free < 0;
        var change = MathF.Max(free, 0) - _shortenedBy;
        _shortenedBy += change;

        var inwards = Vector3.UnitY * change / 2;
        _backgroundImage.Size -= new Vector2(0, change);
        _topBlockTransform.LocalPosition -= inwards;
        _scrollableTextView.Transform.LocalPosition -= inwards;
        _bottomBlockTransform.LocalPosition += inwards;
    }
}
