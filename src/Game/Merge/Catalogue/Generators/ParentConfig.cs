namespace Lumora.Merge;

/// <summary>The tapped generator that recharges. Times are in seconds, prices in gems.</summary>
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

    /// <summary>What one recharge brings back.</summary>
    public int Charges => _charges;
    public int MaxCharges => _maxCharges;
    public int GlobalCooldown => _globalCoolDown;
    /// <summary>By the number of skips so far; the last price holds from there on.</summary>
    public int[] GlobalSkipPrices => _globalSkipPrices;
    /// <summary>A pause after every tap, if above 0.</summary>
    public int LocalCoolDown => _localCoolDown;
    public int LocalSkipPrice => _localSkipPrice;
    /// <summary>By the number of skips so far: whether a video does too.</summary>
    public bool[] AdsSkips => _adsSkips;

    public override BaseTokenModifier GetModifier(string? customData) => new ParentTokenModifier { ChargesLeft = _maxCharges };

    /// <summary>The rules of recharging divide by it.</summary>
    internal void MendCooldown()
    {
        if (_globalCoolDown > 0)
            return;
        Log.Error($"[TokensConfig] The cooldown of {Type}:{Level} is {_globalCoolDown}; {DefaultCooldown} s are used.");
        _globalCoolDown = DefaultCooldown;
    }
}
