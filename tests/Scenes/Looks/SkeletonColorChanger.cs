/*
 * Colours one named slot of the skeleton on the same object, at the start and whenever the colour
 * changes.
 */
namespace Lumora.Scenes;

/// <summary>Keeps one slot of the figure on its object in a colour.</summary>
public sealed class SkeletonColorChanger : Component
{
    [Stored] private Color _color = Color.White;
    [Stored] private string _slot = "";

    public SkeletonAnimation Skeleton => Get<SkeletonAnimation>()!;

    public Color Color
    {
        get => _color;
        set
        {
            // An equal colour is skipped, so only ChangeColor itself can apply the same one again.
            if (_color != value)
                ChangeColor(_color = value);
        }
    }

    public void ChangeColor(Color color) => Heroine.SkinModificationBuilder.ApplyColorToSlots(Skeleton, color, [_slot]);

    /// <summary>
    /// The stored colour sits in the field without passing through the setter, so it is applied
    /// here.
    /// </summary>
    protected override void OnStart() => ChangeColor(_color);
}
