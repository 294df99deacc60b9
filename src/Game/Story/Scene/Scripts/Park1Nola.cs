using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>Nola in the fun run. Bees leave bites in the colours of her skin, and a green drink changes that colour.</summary>
public sealed class Park1Nola : NolaStageAnimation
{
    public static readonly Color HulkColor = new(0.51f, 0.6f, 0.24f);

    private const float Duration = 2;

    [Stored] private List<string> _biteHeadSlots = [], _biteMouthSlots = [];

    private Color _defaultColor = Color.White, _mouthColor = Color.White;
    private Tween? _change;

    public override async Task InitSkin()
    {
        var look = SkinModificationBuilder.Current;
        // A look without a colour leaves the figure as it is drawn, which is white.
        _defaultColor = look.GetColor(SkinCategory.SkinTone) ?? Color.White;
        _mouthColor = look.GetColor(SkinCategory.Lips) ?? Color.White;
        await NolaView.SetSkin(look);
        PaintBites();
    }

    /// <summary>Colours the bites again, after another outfit has reset all colours.</summary>
    public void SaveSkin() => PaintBites();

    public void ResetColor()
    {
        _change?.Kill();
        Paint(_defaultColor);
    }

    /// <summary>
    /// Turns Nola's skin green. Only the colours of her slots change, because dressing her anew in every frame would take longer than the frame.
    /// </summary>
    public void DoHulkColor()
    {
        _change?.Kill();
        _change = Tween.Progress(share => Paint(Color.Mix(_defaultColor, HulkColor, share.Clamp01())), Duration).With(Eases.InOutSine).EndWith(this);
    }

    private void Paint(Color skin)
    {
        SkinModificationBuilder.ApplySkinColor(Skeleton, skin);
        SkinModificationBuilder.ApplyColorToSlots(Skeleton, skin, _biteHeadSlots);
    }

    private void PaintBites()
    {
        SkinModificationBuilder.ApplyColorToSlots(Skeleton, _defaultColor, _biteHeadSlots);
        SkinModificationBuilder.ApplyColorToSlots(Skeleton, _mouthColor, _biteMouthSlots);
    }
}
