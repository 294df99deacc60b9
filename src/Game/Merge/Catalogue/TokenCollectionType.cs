namespace Lumora.Merge;

/// <summary>The tab of the album in which a chain stands.</summary>
public enum TokenCollectionType
{
    None = 0,
    Boosters = 1,
    Chests = 2,
    Currencies = 3,
    Food = 4,
    Drinks = 5,
    Dessert = 6,
    Travel = 7,
    Style = 8,
    Animals = 9,
    Literature = 10,
    Toys = 11,
}
