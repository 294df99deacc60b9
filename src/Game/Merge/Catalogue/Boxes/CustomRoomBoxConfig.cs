namespace Lumora.Merge;

/// <summary>The tokens that the player gets for a finished room.</summary>
public sealed class CustomRoomBoxConfig
{
    [Stored] private string _id = "";
    [Stored] private RoomBoxDrop[] _drop = [];

    public string ID => _id;
    public RoomBoxDrop[] Drop => _drop;

    /// <summary>Puts the tokens into the reward queue of the current board.</summary>
    public void ApplyReward()
    {
        foreach (var drop in _drop)
            GameService.CurrentGameContainer.MergeRewardManager.AddRewards(new(drop.Type, drop.Level, drop.CustomData), drop.Amount);
    }
}

public sealed class RoomBoxDrop : BaseTokenData
{
    [Stored] private int _amount;
    [Stored] private string? _customData;

    public int Amount => _amount;
    public string? CustomData => _customData;
}
