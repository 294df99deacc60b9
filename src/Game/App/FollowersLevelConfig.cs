namespace Lumora;

/// <summary>One level of a progression that counts followers: how many of them the level takes, and how many each item brings.</summary>
public sealed class FollowersLevelConfig(int followersAmount, FollowersLevelRewards rewards)
{
    [Stored] private int _followersAmount = followersAmount;
    [Stored] private FollowersLevelRewards _rewards = rewards;

    public FollowersLevelConfig() : this(0, new()) { }

    public int FollowersAmount => _followersAmount;
    public FollowersLevelRewards Rewards => _rewards;
}

/// <summary>The number of followers that an item brings, by its price class.</summary>
public sealed class FollowersLevelRewards(int free, int cheap, int stylish, int luxury)
{
    [Stored] private int _freeItemFollowers = free;
    [Stored] private int _cheapItemFollowers = cheap;
    [Stored] private int _stylishItemFollowers = stylish;
    [Stored] private int _luxuryItemFollowers = luxury;

    public FollowersLevelRewards() : this(0, 0, 0, 0) { }

    public int FreeItemFollowers => _freeItemFollowers;
    public int CheapItemFollowers => _cheapItemFollowers;
    public int StylishItemFollowers => _stylishItemFollowers;
    public int LuxuryItemFollowers => _luxuryItemFollowers;
}
