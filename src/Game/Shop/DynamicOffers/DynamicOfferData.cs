using System.Globalization;

namespace Lumora.Shop;

/// <summary>The settings of one dynamic offer. Its type says what the parameters and the price mean.</summary>
public sealed class DynamicOfferData
{
    [Stored] private string _offerType = "", _offerId = "";
    [Stored] private string[]? _params;
    [Stored] private int _defaultWeight, _modifiedWeight, _cooldown, _duration;
    [Stored] private float _price;

    public string OfferType => _offerType;
    public string OfferId => _offerId;
    public int DefaultWeight => _defaultWeight;
    /// <summary>The weight of the offer for a player who has a use for it just now.</summary>
    public int ModifiedWeight => _modifiedWeight;
    /// <summary>The time after the offer's end in which it does not come again, in seconds.</summary>
    public int Cooldown => _cooldown;
    /// <summary>The time for which the offer stays, in seconds spent on a board.</summary>
    public int Duration => _duration;
    public float Price => _price;
    public bool IsPriceComputed => _price == -1;

    /// <summary>The parameter at an index as text, or null if it is missing.</summary>
    public string? TextAt(int index) => _params?.ElementAtOrDefault(index);
    public int? IntegerAt(int index) => int.TryParse(TextAt(index), CultureInfo.InvariantCulture, out var value) ? value : null;
    public float? DecimalAt(int index) => float.TryParse(TextAt(index)?.Replace(',', '.'), CultureInfo.InvariantCulture, out var value) && float.IsFinite(value) ? value : null;
}
