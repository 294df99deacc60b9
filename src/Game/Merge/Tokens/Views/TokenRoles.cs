namespace Lumora.Merge;

/// <summary>A token with a countdown that gems or a video can skip.</summary>
public interface ISkipTimerToken
{
    /// <summary>Raised when the countdown starts and at each of its ticks, with the time left.</summary>
    event Action<TimeSpan>? TimerChanged;

    /// <summary>The name under which the gems that the player pays for a skip are reported to the analytics.</summary>
    GamePlacement Placement { get; }
    bool HasCharges { get; }

    /// <summary>Ends the countdown. Called when the skip has been paid for.</summary>
    void SkipTimer(bool fromAds);
    /// <summary>Returns the price of a skip in gems.</summary>
    int SkipPrice();
}

/// <summary>
/// A generator that gets new charges with time. The recharge popup may offer to end its wait for a video, and the number of these videos is limited.
/// </summary>
public interface IRechargingToken : ISkipTimerToken
{
    bool IsAdsRefillAvailable { get; }
    TimeSpan TimeLeft { get; }

    /// <summary>Skips the wait for gems, or with a free recharge if the player has one.</summary>
    void SkipForGems();
}

/// <summary>A closed token that takes time to open.</summary>
public interface IOpenToken
{
    bool CanOpen { get; }
    TimeSpan OpenTimeSpan { get; }

    void Open();
}

/// <summary>A token that produces others without energy, when it is tapped and by itself.</summary>
public interface IFreeProducer
{
    bool HasCharges { get; }

    /// <summary>Draws the next product, or null when the catalogue has nothing that this token can give.</summary>
    BaseTokenConfig? DrawProduct();
    void ChargeSpent();
}

/// <summary>A token that writes into the label of the info panel's button while it is selected.</summary>
public interface ITokenButtonTextUpdatable
{
    /// <summary>The label of the panel's button while the token is selected, otherwise null.</summary>
    Text? ButtonText { get; set; }
}

/// <summary>A token that writes its countdown into the info panel while it is selected.</summary>
public interface ITokenTimerUpdatable
{
    /// <summary>The panel's label for the time left while the token is selected, otherwise null.</summary>
    Text? TimerTitleText { get; set; }
}

/// <summary>A token with looping effects. They are stopped while the token flies to its cell, lies in storage or is shown in a popup.</summary>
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
    /// <summary>Raised when the token may have become usable or unusable.</summary>
    event Action? StateChanged;
}

/// <summary>A token that shows the boosters applied to it.</summary>
public interface ITokenBoostable
{
    Task UpdateIndicator(bool animated);
    void UpdateBoostersVFX();
}
