namespace Lumora;

/// <summary>Darkens the button's picture while it is pressed, so that even the shortest tap is visible.</summary>
public sealed class ButtonColorSwitcher : Component, IPressable
{
    private static readonly Color Pressed = new(0.9f, 0.9f, 0.9f);

    [Stored] private Image _image = null!;

    public void OnDown(InputPoint point) => Tint(Pressed);
    public void OnUp(InputPoint point) => Tint(Color.White);

    // The alpha stays as it is, because it belongs to whatever fades the button.
    private void Tint(Color color) => _image.Color = color with { A = _image.Color.A };
}
