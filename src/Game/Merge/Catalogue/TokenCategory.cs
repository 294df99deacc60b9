namespace Lumora.Merge;

/// <summary>The kinds of token that the rules of the board tell apart.</summary>
public enum TokenCategory
{
    Regular = 1,
    Parent = 2,
    LootBox = 3,
    Consumable = 4,
    Booster = 5,
    Eater = 6,
    DisposableParent = 7,
    AutoParent = 8,
    Firework = 9,
    PowerupBox = 10,
    Pieces = 11,
    MagicWand = 12,
    Basket = 13,
    Recycler = 14,
    Obstacle = 15,
    ObstacleWaste = 16,
    Cleaner = 17,
    PickATokenBox = 18,
    PickAParentBox = 19,
}
