namespace Lumora.Heroine;

/// <summary>Makes the icons of one item.</summary>
public abstract class BaseSkinIconFactory
{
    /// <summary>
    /// Gets an icon from the <see cref="Recycler"/>, to which the caller returns it. The caller also gives it a parent, a place and a layer.
    /// </summary>
    public abstract BaseSkinIcon Get();

    protected static T Swatch<T>(Color color) where T : ColorSkinIcon
    {
        var icon = Recycler.Get<T>()!;
        icon.Color = color;
        return icon;
    }
}

public sealed class SpriteSkinIconFactory(SkinCategory category, string name) : BaseSkinIconFactory
{
    public override BaseSkinIcon Get()
    {
        var icon = Recycler.Get<SpriteSkinIcon>()!;
        icon.Load(new(SkinStorage.SkinIconStorage), SkinManager.GetIconName(category, name)).Forget();
        return icon;
    }
}

public sealed class ColorSkinIconFactory(Color color) : BaseSkinIconFactory
{
    public override BaseSkinIcon Get() => Swatch<ColorSkinIcon>(color);
}

public sealed class LipsSkinIconFactory(Color color) : BaseSkinIconFactory
{
    public override BaseSkinIcon Get() => Swatch<LipsSkinIcon>(color);
}
