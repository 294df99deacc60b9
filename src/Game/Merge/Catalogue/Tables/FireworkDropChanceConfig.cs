namespace Lumora.Merge;

/// <summary>The chances of the first, second and further firework of a day. A firework without an entry never appears.</summary>
public sealed class FireworkDropChanceConfig : SingletonConfigAsset<FireworkDropChanceConfig>
{
    [Stored] private List<FireworkDropParams> _dropParams = [];

    /// <summary>Returns the chance of the day's firework with this number, in percent.</summary>
    public static float GetDropChance(int count) => Find(count)?.Chance ?? 0;
    public static (int levelDown, int checkmark) GetWeights(int count) => Find(count) is { } drop ? (drop.LevelDownWeight, drop.CheckmarkWeight) : (0, 0);

    private static FireworkDropParams? Find(int count) => Instance._dropParams.Find(drop => drop.Count == count);

    public sealed class FireworkDropParams
    {
        /// <summary>The number of the firework on its day, from 1.</summary>
        public int Count;
        public float Chance;
        public int LevelDownWeight;
        public int CheckmarkWeight;
    }
}
