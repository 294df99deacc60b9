namespace Lumora.House;

/// <summary>Lets the shop's amounts grow with the prices of the room that the player has reached.</summary>
public sealed class RewardScaleConfig
{
    [Stored] private SerializedDictionary<Room, RoomRewardRatio> _rewardsRatio = [];

    public float GetAdRewardRatio(Room room) => _rewardsRatio.TryGetValue(room, out var ratio) ? ratio.AdRewardRatio : 1;
    public float GetBucksForGemsRatio(Room room) => _rewardsRatio.TryGetValue(room, out var ratio) ? ratio.BucksForGemsRatio : 1;
}

public sealed class RoomRewardRatio
{
    [Stored] private float _adRewardRatio = 1;
    [Stored] private float _bucksForGemsRatio = 1;

    public float AdRewardRatio => _adRewardRatio;
    public float BucksForGemsRatio => _bucksForGemsRatio;
}
