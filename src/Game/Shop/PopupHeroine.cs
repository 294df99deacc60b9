using Lumora.Heroine;

namespace Lumora.Shop;

/// <summary>Nola presenting an offer.</summary>
public sealed class PopupHeroine : PopupFigure
{
    /// <summary>Before the window opens, so that the player never sees her in another look than her own.</summary>
    public Task Dress() => SkinModificationBuilder.Current.ApplyTo(Figure);
}
