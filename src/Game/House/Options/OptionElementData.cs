using Lumora.Heroine;

namespace Lumora.House;

public sealed class OptionElementData : BaseOptionElementData
{
    /// <summary>The picture on the card, from the <see cref="Recycler"/>. The card that shows it gives it back.</summary>
    public BaseSkinIcon Icon { get; set; } = null!;
}
