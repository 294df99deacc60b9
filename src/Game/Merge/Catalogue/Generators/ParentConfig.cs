namespace Lumora.Merge;

/// <summary>A generator that is tapped and recharges with time. Times are in seconds, prices in gems.</summary>
public sealed class ParentConfig : BaseParentTokenConfig
{
    private const int DefaultCooldown = 7200;

    [Stored] private int _charges = 5;
    [Stored] private int _maxCharges = 15;
    [Stored] private int _globalCoolDown = DefaultCooldown;
    [Stored] private int[] _globalSkipPrices = [];
    [Stored] private int _localCoolDown;
    [Stored] private int _localSkipPrice;
    [Stored] private bool[] _adsSkips = [];

    /// <summary>The number of charges that one recharge restores.</summary>
    public int Charges => _charges;
    public int MaxCharges => _maxCharges;
    public int GlobalCooldown => _globalCoolDown;
    /// <summary>The prices in gems for skipping the recharge, by the number of skips so far. The last one holds for all further skips.</summary>
    public int[] GlobalSkipPrices => _globalSkipPrices;
    /// <summary>The pause after every tap, in seconds. There is none when it is 0.</summary>
    public int LocalCoolDown => _localCoolDown;
    public int LocalSkipPrice => _localSkipPrice;
    /// <summary>Whether a video can pay for a skip too, by the number of skips so far.</summary>
    public bool[] AdsSkips => _adsSkips;

    public override BaseTokenModifier GetModifier(string? customData) => new ParentTokenModifier { ChargesLeft = _maxCharges };

    /// <summary>Replaces a recharge time that is zero or negative, because the rules of recharging divide by it.</summary>
    internal void MendCooldown()
    {
        if (_globalCoolDown > 0)
            return;
        Log.Error($"[TokensConfig] The cooldown of {Type}:{Level} is {_globalCoolDown}; {DefaultCooldown} s are used.");
        _globalCoolDown = DefaultCooldown;
    }
}
