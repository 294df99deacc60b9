using Lumora.Merge;

namespace Lumora.Events;

// The butterflies on the main board while the event runs.
public static partial class MergeCatchEventManager
{
    private const float ButterflyZ = -0.7f;

    private static readonly BaseGameListener<WrapperWrapperGameSender> PreMergedEventListener = new(static (pair, _) => OnTokensPreMerged(pair));
    private static readonly BaseGameListener<WrapperWrapperGameSender> MergedEventListener = new(static (pair, _) => OnTokensMerged(pair));

    private static GameController? _board;
    /// <summary>The butterfly on the token that the player has removed last. It comes back if the player undoes the removal.</summary>
    private static MergeCatchEventDataManager.OccupiedTokenData? _removedTokenWithButterfly;
    private static bool _doesLastMergedTokenHadButterfly;

    /// <summary>Raised when a butterfly has been caught, with the player's new number of butterflies.</summary>
    public static event Action<int>? ButterflyCollected;

    /// <summary>
    /// The butterflies that are shown on the board, by the records of the tokens on which they sit. Empty while the board is closed.
    /// </summary>
    public static Dictionary<TokenData, TokenButterflyView> ButterflyViewsMap { get; } = [];

    /// <summary>
    /// Returns a random token that has a butterfly, together with that butterfly. Both are null while the board is closed, or if there is none.
    /// </summary>
    public static KeyValuePair<TokenData, TokenButterflyView> GetRandomTokenWithButterflyData() =>
        ButterflyViewsMap.Count == 0 ? default : ButterflyViewsMap.ElementAt(Chance.Range(0, ButterflyViewsMap.Count));

    /// <summary>Whether the token may be put into storage. While the event runs, a token with a butterfly on it may not.</summary>
    public static bool CanDropTokenInStorage(TokenData tokenData) => _board is null || MergeCatchEventDataManager.GetOccupiedTokenData(tokenData) is null;

    /// <summary>Puts butterflies on random tokens at the start of the event's run, as many as the board may have.</summary>
    private static void ReleaseButterflies()
    {
        var tokens = GameService.MainGameContainer.MergeDataManager.GetTokens().Where(IsTokenApplicable).ToArray();
        Chance.Source.Shuffle(tokens);
        foreach (var token in tokens.Take(CurrentConfig!.GeneralParams.MaxCurrencyAmount))
            Spawn(token, isScoreDoubled: false);
    }

    private static void FollowBoard()
    {
        if (GameService.MainGameContainer.GameController is not { } board)
            return;
        _board = board;
        board.PreMergedEventSender.Subscribe(PreMergedEventListener);
        board.MergedEventSender.Subscribe(MergedEventListener);
        board.TokensPreCollectedByTask += OnTokensPreCollectedByTask;
        board.TokenRemoved += OnTokenRemoved;
        board.TokenSold += OnTokenRemoved;
        board.TokenRemoveUndoPerformed += OnTokenRemoveUndoPerformed;
        board.InfoPanel.Hidden += OnTokenInfoPanelHidden;
        board.PostStateChanged += OnBoardChanged;
        board.Grid.Inited += PlaceButterflyViews;
        TokenWrapper.Released += OnTokenReleased;
        TokenWrapper.Reloaded += OnTokenReloaded;
        var boosters = board.GetMechanics<BoosterMechanics>()!;
        boosters.TokenCopied += OnTokenCopied;
        boosters.TokenLeveledUp += OnTokenLeveledUp;
        PlaceButterflyViews();
    }

    /// <summary>
    /// Lets the butterflies fly off the board, and stops reacting to changes of the board. The saved butterflies are kept, because they belong to the
    /// event's run.
    /// </summary>
    private static void LeaveBoard()
    {
        if (_board is not { } board)
            return;
        _board = null;
        board.PreMergedEventSender.Unsubscribe(PreMergedEventListener);
        board.MergedEventSender.Unsubscribe(MergedEventListener);
        board.TokensPreCollectedByTask -= OnTokensPreCollectedByTask;
        board.TokenRemoved -= OnTokenRemoved;
        board.TokenSold -= OnTokenRemoved;
        board.TokenRemoveUndoPerformed -= OnTokenRemoveUndoPerformed;
        board.InfoPanel.Hidden -= OnTokenInfoPanelHidden;
        board.PostStateChanged -= OnBoardChanged;
        board.Grid.Inited -= PlaceButterflyViews;
        TokenWrapper.Released -= OnTokenReleased;
        TokenWrapper.Reloaded -= OnTokenReloaded;
        var boosters = board.GetMechanics<BoosterMechanics>()!;
        boosters.TokenCopied -= OnTokenCopied;
        boosters.TokenLeveledUp -= OnTokenLeveledUp;
        foreach (var token in ButterflyViewsMap.Keys.ToArray())
            FlyOff(token, board, targetIsWidget: false, score: 0).Forget();
    }

    /// <summary>
    /// Whether a butterfly can settle on the token. It must be a plain token, and neither the first nor the last level of its chain.
    /// </summary>
    private static bool IsTokenApplicable(TokenData token) =>
        token.Level > 1 && token.Modifier is null && !TokenHelper.IsParent(token.Type) && token.Level < TokenHelper.MaxLevel(token.Type)
        && !GlobalRestrictionsConfig.Restrictions.Contains(token.Type)
        && CurrentConfig?.GetButterflyLevelConfig(token.Level) is not null
        && MergeCatchEventDataManager.GetOccupiedTokenData(token) is null;

    private static bool HasRoom(TokenData token)
    {
        var limit = CurrentConfig!.GeneralParams.MaxCurrencyAmount;
        if (ButterfliesOnFieldCount < limit)
            return true;
        Log.Info($"[ButterflyEvent] Not spawning butterfly on token {token} because butterflies limit is {limit}.");
        return false;
    }

    private static void Spawn(TokenData token, bool isScoreDoubled)
    {
        MergeCatchEventDataManager.AddButterfly(token, isScoreDoubled);
        PlaceButterflyView(token);
        Log.Info($"[ButterflyEvent] Spawning butterfly on token {token}. Score doubled? {isScoreDoubled}");
    }

    /// <summary>
    /// Counts the butterfly on the given token as caught, and pays the rewards of the levels that this completes. All is saved together. False when
    /// the token has no butterfly.
    /// </summary>
    private static bool TryCollect(TokenData token)
    {
        if (MergeCatchEventDataManager.GetOccupiedTokenData(token) is not { } butterfly)
            return false;
        DataFolder.WriteTogether();
        MergeCatchEventDataManager.CollectButterfly(butterfly, out var score);
        PayReachedLevels();
        FlyOff(token, _board!, targetIsWidget: true, score).Forget();
        Log.Info($"[ButterflyEvent] Token {token} had a butterfly. Increasing butterflies amount to {CollectedButterflies} and removing butterfly view.");
        ButterflyCollected.Raise(CollectedButterflies);
        return true;
    }

    private static void OnTokensPreMerged(WrapperWrapperGameSender pair) =>
        _doesLastMergedTokenHadButterfly = TryCollect(pair.Wrapper.TokenData) | TryCollect(pair.Other.TokenData);

    private static void OnTokensMerged(WrapperWrapperGameSender pair)
    {
        var isDoubled = _doesLastMergedTokenHadButterfly;
        _doesLastMergedTokenHadButterfly = false;
        // Another listener to the merge may have removed the result.
        if (!pair.Other.HasToken || pair.Other.TokenData is not { } result || !IsTokenApplicable(result) || !HasRoom(result))
            return;
        var percent = CurrentConfig!.GetButterflyLevelConfig(result.Level)!.SpawnChance;
        if (Randomizer.DoesProbabilityWorked(percent / 100))
            Spawn(result, isDoubled);
        else
            Log.Info($"[ButterflyEvent] Not spawning butterfly on token {result} because spawn probability of {percent}% didn't worked");
    }

    private static void OnTokensPreCollectedByTask(List<TokenWrapper> holders)
    {
        foreach (var holder in holders)
            TryCollect(holder.TokenData);
    }

    private static void OnTokenRemoved(TokenData token)
    {
        _removedTokenWithButterfly = MergeCatchEventDataManager.GetOccupiedTokenData(token);
        RemoveButterflyView(token);
        MergeCatchEventDataManager.RemoveButterfly(token);
    }

    private static void OnTokenRemoveUndoPerformed(TokenWrapper? restored)
    {
        var removed = _removedTokenWithButterfly;
        _removedTokenWithButterfly = null;
        if (removed is not null && restored != null)
            Spawn(restored.TokenData, removed.IsScoreDoubled);
    }

    private static void OnTokenInfoPanelHidden() => _removedTokenWithButterfly = null;

    private static void OnTokenCopied(TokenWrapper original, TokenWrapper? copy)
    {
        if (copy != null && MergeCatchEventDataManager.GetOccupiedTokenData(original.TokenData) is not null)
            Spawn(copy.TokenData, isScoreDoubled: false);
    }

    private static void OnTokenLeveledUp(TokenData old, TokenWrapper raised)
    {
        if (MergeCatchEventDataManager.GetOccupiedTokenData(old) is null)
            return;
        MergeCatchEventDataManager.RemoveButterfly(old);
        if (IsTokenApplicable(raised.TokenData) && HasRoom(raised.TokenData))
            Spawn(raised.TokenData, isScoreDoubled: false);
    }

    /// <summary>
    /// Called after a change of the board. Saves where tokens with butterflies have moved to, and removes the butterflies of tokens that are gone.
    /// </summary>
    private static void OnBoardChanged()
    {
        if (ButterfliesOnFieldCount > 0)
            MergeCatchEventDataManager.OnBoardChanged(static token => FindHolder(token) != null);
    }

    // A token's view returns to its pool, as all do when the page closes, and must not take the butterfly along.
    private static void OnTokenReleased(TokenWrapper holder) => RemoveButterflyView(holder.TokenData);

    // The token has got another view, because it was frozen or has thawed.
    private static void OnTokenReloaded(TokenWrapper holder)
    {
        if (!ButterflyViewsMap.ContainsKey(holder.TokenData))
            return;
        RemoveButterflyView(holder.TokenData);
        PlaceButterflyView(holder.TokenData);
    }

    private static void PlaceButterflyViews()
    {
        foreach (var butterfly in MergeCatchEventDataManager.OccupiedTokens)
            PlaceButterflyView(butterfly.TokenData);
    }

    /// <summary>
    /// Shows the butterfly that sits on the token. Does nothing while the board is closed, because all butterflies are shown when it opens.
    /// </summary>
    private static void PlaceButterflyView(TokenData token)
    {
        if (ButterflyViewsMap.ContainsKey(token) || FindHolder(token) is not { } holder || MergePool.Get<TokenButterflyView>($"TokenButterflyView_{EventId}") is not { } view)
            return;
        view.Object.SetupToParent(holder.Token.Object);
        view.Transform.SetLocalPositionZ(ButterflyZ);
        ButterflyViewsMap.Add(token, view);
    }

    private static void RemoveButterflyView(TokenData token)
    {
        if (ButterflyViewsMap.Remove(token, out var view))
            MergePool.Release(view);
    }

    /// <summary>
    /// Lets a butterfly fly away. Its token may be gone at once; the butterfly stays visible until it has left or the board closes.
    /// </summary>
    private static async Task FlyOff(TokenData token, GameController board, bool targetIsWidget, int score)
    {
        if (!ButterflyViewsMap.Remove(token, out var view))
            return;
        view.Object.SetParent(null);
        try
        {
            await view.PlayDisappearAnimation(targetIsWidget, score).WaitAsync(board.WhileOpen);
        }
        finally
        {
            if (Game.IsRunning && view != null)
                MergePool.Release(view);
        }
    }

    private static TokenWrapper? FindHolder(TokenData token) =>
        _board is { Grid: var grid } && grid.Contains(token.I, token.J) && grid.Cells[token.I, token.J].TokenWrapper is { HasToken: true } holder && holder.TokenData == token ? holder : null;
}
