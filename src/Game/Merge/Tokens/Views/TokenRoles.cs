namespace Lumora.Merge;

/// <summary>A token with a countdown that gems or a video can skip.</summary>
public interface ISkipTimerToken
{
    /// <summary>The time left, when the countdown starts and at each of its ticks.</summary>
    event Action<TimeSpan>? TimerChanged;

    /// <summary>What gems spent on a skip are booked under.</summary>
    GamePlacement Placement { get; }
    bool HasCharges { get; }

    /// <summary>The skip has been paid for.</summary>
    void SkipTimer(bool fromAds);
    /// <summary>In gems.</summary>
    int SkipPrice();
}

/// <summary>A generator, tapped or automatic. Its skips by video are counted, and the recharge popup may offer one.</summary>
public interface IRechargingToken : ISkipTimerToken
{
    bool IsAdsRefillAvailable { get; }
    TimeSpan TimeLeft { get; }

    /// <summary>Uses a free recharge up, if the player holds one.</summary>
    void SkipForGems();
}

/// <summary>A closed token that takes time to open.</summary>
public interface IOpenToken
{
    bool CanOpen { get; }
    TimeSpan OpenTimeSpan { get; }

    void Open();
}

/// <summary>A token that gives others without energy, also by itself.</summary>
public interface IFreeProducer
{
    bool HasCharges { get; }

    /// <summary>None when the catalogue has nothing for it to give.</summary>
    BaseTokenConfig? DrawProduct();
    void ChargeSpent();
}

/// <summary>A token that writes into the label of the info panel's button while it is selected.</summary>
public interface ITokenButtonTextUpdatable
{
    /// <summary>Lent by the panel.</summary>
    Text? ButtonText { get; set; }
}

/// <summary>A token that writes its countdown into the info panel while it is selected.</summary>
public interface ITokenTimerUpdatable
{
    /// <summary>Lent by the panel.</summary>
    Text? TimerTitleText { get; set; }
}

/// <summary>A token with looping effects, which rest while it flies in, lies in storage or stands in a popup.</summary>
public interface ITokenVfxStoppable
{
    void RestartVfx();
    void ForceStopVFX();
}

/// <summary>A token that asks for something with a speech bubble.</summary>
public interface ICallToActionBubble
{
    void SetBubbleLoopEnabled(bool isEnabled);
    void DisableAttributes();
}

public interface ITokenStateChanged
{
    /// <summary>Whether it can be used may have changed.</summary>
    event Action? StateChanged;
}

/// <summary>A token that shows the boosters applied to it.</summary>
public interface ITokenBoostable
{
    Task UpdateIndicator(bool animated);
    void UpdateBoostersVFX();
}
