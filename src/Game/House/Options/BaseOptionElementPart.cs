/*
 * Fills the labels on a card's button: OptionElementButton.Init passes the option's data to each
 * of its parts, and each part writes its own text.
 */
using System.Globalization;
using Lumora.Localization;

namespace Lumora.House;

/// <summary>A part of a card's button that shows something about its option, such as its price.</summary>
public abstract class BaseOptionElementPart : Component
{
    public abstract void Init(BaseOptionElementData data);
}

public sealed class PriceOptionElementPart : BaseOptionElementPart
{
    [Stored] private Text _label = null!;

    public override void Init(BaseOptionElementData data) => _label.Value = data.Price.ToString(CultureInfo.InvariantCulture);
}

public sealed class LockOptionElementPart : BaseOptionElementPart
{
    [Stored] private Text _label = null!;

    /// <summary>
    /// A level lock of 12 gives the LVLBig text, a space and 12. No lock, or a lock without a
    /// level, gives the Locked text.
    /// </summary>
    public override void Init(BaseOptionElementData data) => _label.Value = data.Lock is { HasLevelLock: true, LevelLock: var level }
        ? string.Create(CultureInfo.InvariantCulture, $"{Texts.Common.LVLBig} {level}")
        : Texts.Common.Locked;
}
