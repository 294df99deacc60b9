namespace Lumora.House;

/// <summary>Something that a room's progress bar pays.</summary>
public abstract class BaseReward
{
    [Stored] private string _id = "";

    public string ID => _id;
}
