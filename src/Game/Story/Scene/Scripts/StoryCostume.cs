using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>What a story puts on the heroine over the look that the player gave her, and takes off again.</summary>
internal sealed class StoryCostume(NolaStageAnimation nola)
{
    private SkinModificationBuilder? _initial;
    private bool _isOn;

    /// <summary>The look that she wears now is the player's, unless it is a costume.</summary>
    public void Begin()
    {
        if (!_isOn)
            _initial = SkinModificationBuilder.Current.Copy();
    }

    /// <summary>Its pictures are drawn before its cue.</summary>
    public void Prepare(SkinSetData costume) => nola.NolaView.PreloadSkin(With(costume)).Forget();

    /// <param name="color">For skin, lips and brows; the outfit keeps its own.</param>
    /// <param name="seen">With the salon's effects, for a change in front of everybody.</param>
    public void PutOn(SkinSetData costume, Color? color = null, bool seen = false)
    {
        Begin();
        _isOn = true;
        var look = With(costume);
        if (color is { } all)
            foreach (var category in Enum.GetValues<SkinCategory>())
                look.SetColor(category, all);
        Dress(look, seen);
    }

    public void TakeOff(bool seen = false)
    {
        if (_isOn)
            Dress(_initial!, seen);
        _isOn = false;
    }

    private void Dress(SkinModificationBuilder look, bool seen) =>
        nola.NolaView.SetSkin(look, useHeadVfx: seen, useBodyVfx: seen, useClothVfx: seen).Forget();

    private SkinModificationBuilder With(SkinSetData costume)
    {
        var look = (_initial ?? SkinModificationBuilder.Current).Copy();
        costume.ApplyTo(look);
        return look;
    }
}
