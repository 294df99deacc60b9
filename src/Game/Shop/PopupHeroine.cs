using Lumora.Heroine;

namespace Lumora.Shop;

/// <summary>Nola, presenting an offer in a popup.</summary>
public sealed class PopupHeroine : PopupFigure
{
    /// <summary>Dresses Nola as the player has chosen. To be called before the window opens, so that she is never seen in another look.</summary>
    public Task Dress() => SkinModificationBuilder.Current.ApplyTo(Figure);
}
