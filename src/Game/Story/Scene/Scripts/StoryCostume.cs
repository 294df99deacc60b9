using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>A costume that a story puts on Nola over the look that the player gave her, and takes off again.</summary>
internal sealed class StoryCostume(NolaStageAnimation nola)
{
    private SkinModificationBuilder? _initial;
    private bool _isOn;

    /// <summary>Remembers the look that Nola wears now as the player's, unless it is a costume.</summary>
    public void Begin()
    {
        if (!_isOn)
            _initial = SkinModificationBuilder.Current.Copy();
    }

    /// <summary>Has a costume's pictures drawn before it is put on.</summary>
    public void Prepare(SkinSetData costume) => nola.NolaView.PreloadSkin(With(costume)).Forget();

    /// <summary>Puts a costume on Nola.</summary>
    /// <param name="color">The colour of skin, lips and brows, if it changes. The outfit keeps its own colours.</param>
    /// <param name="seen">Whether the salon's effects are shown, for a change in front of everybody.</param>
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
