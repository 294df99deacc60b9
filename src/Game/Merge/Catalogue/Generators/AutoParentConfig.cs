namespace Lumora.Merge;

/// <summary>A generator that gives by itself, from a store that refills with time.</summary>
public sealed class AutoParentConfig : GeneratorConfig
{
    [Stored] private int _storage = 5;
    [Stored] private int _restoreAmount = 15;
    [Stored] private int _coolDown = 7200;
    [Stored] private int[] _skipPrices = [];
    [Stored] private bool[] _adsSkips = [];

    public int Storage => _storage;
    public int RestoreAmount => _restoreAmount;
    /// <summary>Seconds.</summary>
    public int CoolDown => _coolDown;
    /// <summary>Gems, by the number of skips so far; the last price holds from there on.</summary>
    public int[] SkipPrices => _skipPrices;
    public bool[] AdsSkips => _adsSkips;

    public override BaseTokenModifier GetModifier(string? customData) => new AutoParentTokenModifier { ChargesLeft = _storage };
}
