using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>Lets Nola's face turn green, and gives it its colour back.</summary>
public sealed class IntroPoorTaxiNola : Component
{
    public static readonly Color Color = new(0.51f, 0.6f, 0.24f);

    private const float Duration = 1.5f;

    [Stored] private NolaStageAnimation _nola = null!;

    private SkinModificationBuilder _skinBuilder = new();
    private Color _defaultColor;
    private Tween? _tween;

    /// <summary>Remembers the skin colour of the look that Nola wears now.</summary>
    public void Init()
    {
        _skinBuilder = SkinModificationBuilder.Current;
        // A look without a skin tone leaves the figure as it is drawn, which is white.
        _defaultColor = _skinBuilder.GetColor(SkinCategory.SkinTone) ?? Color.White;
    }

    /// <summary>Turns Nola's face green. Only her figure changes, not her look.</summary>
    public void DoColor(float timeScale)
    {
        _tween?.Kill();
        var (lists, from) = (SkinStorage.SlotLists, _defaultColor);
        _tween = Tween.Progress(Turn, Duration / timeScale).With(Eases.InOutSine).EndWith(this);

        void Turn(float share)
        {
            var color = Color.Mix(from, Color, share.Clamp01());
            SkinModificationBuilder.ApplyColorToSlots(_nola.Skeleton, color, lists.Head.Slots);
            SkinModificationBuilder.ApplyColorToSlots(_nola.Skeleton, color, lists.Hair.Slots);
        }
    }

    public void ResetColor()
    {
        _tween?.Kill();
        _skinBuilder.SetColor(SkinCategory.SkinTone, _defaultColor);
        _skinBuilder.ApplyTo(_nola.Skeleton).Forget();
    }
}
