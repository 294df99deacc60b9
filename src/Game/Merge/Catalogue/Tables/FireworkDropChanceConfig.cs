namespace Lumora.Merge;

/// <summary>How likely the day's first, second and further firework is. One without an entry never drops.</summary>
public sealed class FireworkDropChanceConfig : SingletonConfigAsset<FireworkDropChanceConfig>
{
    [Stored] private List<FireworkDropParams> _dropParams = [];

    /// <summary>In percent.</summary>
    public static float GetDropChance(int count) => Find(count)?.Chance ?? 0;
    public static (int levelDown, int checkmark) GetWeights(int count) => Find(count) is { } drop ? (drop.LevelDownWeight, drop.CheckmarkWeight) : (0, 0);

    private static FireworkDropParams? Find(int count) => Instance._dropParams.Find(drop => drop.Count == count);

    public sealed class FireworkDropParams
    {
        /// <summary>1 for the day's first.</summary>
        public int Count;
        public float Chance;
        public int LevelDownWeight;
        public int CheckmarkWeight;
    }
}
