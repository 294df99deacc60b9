namespace Lumora.Merge;

/// <summary>A button of the info panel with a title above it, which may be a countdown.</summary>
public sealed class TokenInfoOneButtonFlow : Component
{
    [Stored] private Text _title = null!;
    [Stored] private SceneObject _timer = null!;
    [Stored] private TokenInfoButton _button = null!;

    public Text Title => _title;
    public TokenInfoButton Button => _button;

    /// <summary>Shows the given button of the info panel. Null hides button and title.</summary>
    public void Set(ButtonParams? button)
    {
        Object.SetActive(button is not null);
        if (button is null)
            return;
        _title.Value = button.Title ?? "";
        _title.Transform.SetLocalPositionX(button.IsTimer ? 0.25f : 0);
        _title.Boundary = _title.Boundary with { X = button.IsTimer ? 1.32f : 1.78f };
        _timer.SetActive(button.IsTimer);
        _button.Set(button);
    }
}
