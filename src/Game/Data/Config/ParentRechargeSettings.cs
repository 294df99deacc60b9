namespace Lumora.Data;

/// <summary>How many generators the player may recharge for videos.</summary>
public sealed class ParentRechargeSettings
{
    [Stored] private int _adRechargeSessionLimit;
    [Stored] private int _adRechargeDayLimit;

    public int AdRechargeSessionLimit => _adRechargeSessionLimit;
    public int AdRechargeDayLimit => _adRechargeDayLimit;
}
