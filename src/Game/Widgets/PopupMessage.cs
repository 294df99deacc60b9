using Lumora.Localization;

namespace Lumora;

/// <summary>A short message that appears, moves, stays and fades, and then returns to the recycler. It keeps the values of its last use, so all of
/// them must be set before <see cref="Show"/>.</summary>
public sealed class PopupMessage : Element, Velmoran.UI.IReleasable
{
    public const float Rise = 4.3f;

    private static readonly Color WarningColor = new(1, 0, 0, 1);
    private static readonly Vector2 Margin = new(1.4f, 0.9f);

    [Stored] private Text _text = null!;
    /// <summary>The card behind the text, which keeps it readable in front of anything.</summary>
    [Stored] private Image _card = null!;

    private Vector3 _startPosition, _endPosition;
    private string _message = "";
    private Color _color;
    private float _duration;

    /// <summary>Shows the red message that tells the player that a video is not available or has paid nothing.</summary>
    /// <param name="anchor">The object that the player tapped. If it is null or inactive, the message starts in the middle of the screen.</param>
    public static void ShowVideoNotAvailable(Transform? anchor, float rise = Rise)
    {
        if (anchor == null || !anchor.Object.Active)
            anchor = null;
        var start = anchor?.Position ?? Vector3.Zero;
        Recycler.Get<PopupMessage>()?
            .SetParent(anchor)
            .SetColor(WarningColor)
            .SetMessage(Texts.Common.VideoNotAvailable)
            .SetStartPosition(start)
            .SetEndPosition(start with { X = 0, Y = start.Y + rise })
            .SetDuration(2)
            .SetLayer(LayerManager.MessageBox)
            .Show();
    }

    public PopupMessage SetParent(Transform? parent) { Parent = parent; return this; }
    /// <summary>Sets the text's colour. The alpha is ignored.</summary>
    public PopupMessage SetColor(Color color) { _color = color; return this; }
    public PopupMessage SetMessage(string message) { _message = message; return this; }
    /// <summary>Sets the place in the world where the message starts.</summary>
    public PopupMessage SetStartPosition(Vector3 position) { _startPosition = position; return this; }
    public PopupMessage SetEndPosition(Vector3 position) { _endPosition = position; return this; }
    /// <summary>Sets the time from the start until the message begins to fade, in seconds.</summary>
    public PopupMessage SetDuration(float seconds) { _duration = seconds; return this; }
    public PopupMessage SetLayer(int layer) { Object.SetLayer(layer, withChildren: true); return this; }
    public PopupMessage SetFontSize(float scale) { _text.Scale = scale; return this; }

    public void Show() => Play().Forget();

    public void OnReleased()
    {
        Scale = Vector3.One;
        _text.Scale = 1;
    }

    private async Task Play()
    {
        _text.RichText = true;
        _text.Color = _color with { A = 0 };
        _text.Value = _message;
        _card.Size = _text.TextSize + Margin;
        _card.SetAlpha(0);
        Scale = new(0, 0, 1);
        Position = _startPosition;

        // The animation also ends when the object that the message belongs to returns to its pool. If the message stayed there, it would show up
        // again with it.
        await new Sequence()
            .Insert(0, Transform.ScaleTo(new Vector3(1.2f, 1.2f, 1), 0.25))
            .Insert(0, Transform.MoveTo(_endPosition, 0.25).With(Eases.OutSine))
            .Insert(0, _text.DOFade(1, 0.4f))
            .Insert(0, _card.DOFade(1, 0.2f))
            .Insert(0.25, Transform.ScaleTo(Vector3.One, 0.2).With(Eases.OutCubic))
            .Insert(_duration, _text.DOFade(0, 0.15f))
            .Insert(_duration, _card.DOFade(0, 0.15f))
            .BindTo(this)
            .Ended(Game.Running);
        if (this != null && Object.Parent != Recycler.Instance.Root.Object)
            Recycler.Release(this);
    }
}
