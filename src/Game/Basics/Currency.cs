namespace Lumora;

/// <summary>All currencies. Saves and settings contain their numbers, which must never change.</summary>
public enum Currency
{
    Unknown = 0,
    Bucks = 1,
    Gems = 2,
    Stars = 3,
    Energy = 4,
    Likes = 5,
    EventEnergy = 6,
    EventExp = 7,
    Cups = 8,
    BPPoint = 9,
}
