namespace Lumora.House;

/// <summary>A room of the house. Saves hold its number, and the keys and file names of its records hold its name.</summary>
public enum Room
{
    Placeholder = -1,
    LivingRoom = 0,
    Kitchen = 1,
    BackYard = 2,
    Wardrobe = 3,
    HallWay = 4,
    Cellar = 5,
    Basement = 6,
    Shed = 7,
    Bedroom = 8,
    Hall = 9,
    Bathroom = 10,
    Study = 11,
    Attic = 12,
    Rooftop = 13,
    Salon = 14,
    HouseFacade = 15,
}
