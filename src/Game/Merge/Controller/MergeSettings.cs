/*
 * Holds one on/off flag for each optional feature of a board's page and hands it out read-only;
 * GameController keeps one instance per board and exposes it through its own MergeSettings
 * property, and no decision is made here.
 */
namespace Lumora.Merge;

/// <summary>The settings for the page of one board: which notifications it shows, and which events take part there.</summary>
public sealed class MergeSettings
{
    /// <summary>
    /// No flag has an initializer, so each is false unless stored data sets it: the instance that
    /// GameController creates by default has every feature off.
    /// </summary>
    [Stored] private bool _isChatNotificationEnabled;
    [Stored] private bool _isDecorNotificationEnabled;
    [Stored] private bool _isDailyChallengeEnabled;
    [Stored] private bool _isButterflyEventEnabled;
    [Stored] private bool _isBattlePassEnabled;
    [Stored] private bool _isAdditionalFieldEnabled;
    [Stored] private bool _isMergeChallengeEnabled;
    [Stored] private bool _isBasketBallEnabled;
    [Stored] private bool _isCurrencyFarmingEventEnabled;
    [Stored] private bool _isMissionsEnabled;
    [Stored] private bool _isSpecialOrderEnabled;

    /// <summary>
    /// Without setters, callers can read a flag but not switch it, and each read returns the
    /// field's present value.
    /// </summary>
    public bool IsChatNotificationEnabled => _isChatNotificationEnabled;
    public bool IsDecorNotificationEnabled => _isDecorNotificationEnabled;
    public bool IsDailyChallengeEnabled => _isDailyChallengeEnabled;
    public bool IsButterflyEventEnabled => _isButterflyEventEnabled;
    public bool IsBattlePassEnabled => _isBattlePassEnabled;
    public bool IsAdditionalFieldEnabled => _isAdditionalFieldEnabled;
    public bool IsMergeChallengeEnabled => _isMergeChallengeEnabled;
    public bool IsBasketBallEnabled => _isBasketBallEnabled;
    public bool IsCurrencyFarmingEventEnabled => _isCurrencyFarmingEventEnabled;
    public bool IsMissionsEnabled => _isMissionsEnabled;
    public bool IsSpecialOrderEnabled => _isSpecialOrderEnabled;
}
