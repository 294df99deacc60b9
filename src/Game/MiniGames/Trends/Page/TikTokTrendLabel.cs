namespace Lumora.MiniGames;

/// <summary>The label of a trend: a tag that hangs from a string.</summary>
public sealed class TikTokTrendLabel : Component
{
    private const float Margin = 0.8f, ChangeTime = 0.2f, Faded = 0.4f;
    private const float Swing = 1.1f, SwingTime = 1.7f;

    [Stored] private Text _label = null!;
    [Stored] private Image _imageBack = null!, _eye = null!, _string = null!;
    /// <summary>The part of the label that swings. Its origin is where the string is tied.</summary>
    [Stored] private Transform _swinging = null!;
    [Stored] private Color _correctColor, _defaultColor;

    private bool _isCorrect;

    /// <summary>Sets the text of the label, which grows to the right to fit it.</summary>
    public void SetLabel(string label, bool isCorrect)
    {
        SetDefaultState();
        _label.Value = label;
        _isCorrect = isCorrect;
        var width = _label.TextSize.X + Margin;
        _imageBack.Size = _imageBack.Size with { X = width };
        _imageBack.Transform.SetLocalPositionX(width / 2);
        _label.Transform.SetLocalPositionX(width / 2);
    }

    public void SetDefaultState()
    {
        foreach (var part in (EngineObject[])[_imageBack, _eye, _string, _label])
            part.KillTweens();
        (_imageBack.Color, _label.Color) = (_defaultColor, Color.White);
        _eye.SetAlpha(1);
        _string.SetAlpha(1);
    }

    /// <summary>Highlights the right trend after a right choice, and fades all other labels.</summary>
    public void ChangeState(bool isCorrectChoice)
    {
        if (isCorrectChoice && _isCorrect)
        {
            _imageBack.DOColor(_correctColor, ChangeTime);
            Hop();
            return;
        }
        _label.DOFade(Faded, ChangeTime);
        foreach (var part in (Image[])[_imageBack, _eye, _string])
            part.DOFade(Faded, ChangeTime);
    }

    protected override void OnEnable()
    {
        _swinging.LocalAngles = new(0, 0, -Swing);
        _swinging.TurnLocalTo(Swing, SwingTime + Chance.Range(0f, 0.5f)).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
    }

    protected override void OnDisable() => _swinging.KillTweens();

    private void Hop()
    {
        var tag = _imageBack.Transform.Parent!;
        tag.KillTweens(complete: true);
        tag.PunchPosition(new(0, 0.45f, 0), 0.6, vibrato: 4, elasticity: 0.4f);
        tag.PunchScale(new(0.12f, 0.12f, 0), 0.5, vibrato: 4, elasticity: 0.4f);
    }
}
