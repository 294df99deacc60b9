using Lumora.Localization;

namespace Lumora.Story;

/// <summary>The plate with a speaker's name, in the speaker's colour. It grows away from its origin.</summary>
public sealed class PersonNameLabel : Component
{
    [Stored] private Text _name = null!;
    [Stored] private Image[] _imagesColored = [];
    /// <summary>The images that take the plate's width.</summary>
    [Stored] private Image[] _headerImages = [];
    [Stored] private Transform _containerImages = null!;
    /// <summary>The room on each side of the name, in units.</summary>
    [Stored] private float _xOffset;
    [Stored] private float _minWidth;
    [Stored] private bool _growsToTheLeft;

    public void SetPerson(PersonConfig config) => SetValue(TextLocalization.GetTranslations(config.NameKey), config.ChatMessageColor);

    public void SetValue(string value, Color color)
    {
        _name.Value = value;
        SetColor(color);
        var width = Math.Max(_name.TextSize.X + 2 * _xOffset, _minWidth);
        _containerImages.SetLocalPositionX((_growsToTheLeft ? -width : width) / 2);
        foreach (var image in _headerImages)
            image.Size = image.Size with { X = width };
    }

    public void SetColor(Color color)
    {
        _name.ShadowData.Color = _name.OutlineData.Color = Color.Mix(color, Color.Black, 0.5f);
        _name.Rebuild();
        foreach (var image in _imagesColored)
            image.Color = color;
    }
}
