namespace Lumora.Merge;

/// <summary>A generator that produces by itself, from a store of charges that refills with time.</summary>
public sealed class AutoParentConfig : GeneratorConfig
{
    [Stored] private int _storage = 5;
    [Stored] private int _restoreAmount = 15;
    [Stored] private int _coolDown = 7200;
    [Stored] private int[] _skipPrices = [];
    [Stored] private bool[] _adsSkips = [];

    public int Storage => _storage;
    public int RestoreAmount => _restoreAmount;
    /// <summary>The time between two refills, in seconds.</summary>
    public int CoolDown => _coolDown;
    /// <summary>The prices in gems for skipping the wait, by the number of skips so far. The last one holds for all further skips.</summary>
    public int[] SkipPrices => _skipPrices;
    public bool[] AdsSkips => _adsSkips;

    public override BaseTokenModifier GetModifier(string? customData) => new AutoParentTokenModifier { ChargesLeft = _storage };
}
