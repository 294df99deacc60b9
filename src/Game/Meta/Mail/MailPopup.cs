using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>A letter with goods that the player is owed. It is not connected with the server's mail.</summary>
public sealed class MailPopup : Popup
{
    public sealed record TokenReward(TokenType TokenType, int TokenLevel, int TokenAmount, string GameId = GameService.MainContainerId);
    public sealed record CurrencyReward(Currency Currency, int Amount, string GameId = GameService.MainContainerId);

    /// <summary>The content of a letter. Its texts are in the player's language.</summary>
    public sealed class Data : ViewParam
    {
        public string RibbonText { get; init; } = "";
        public string HeaderText { get; init; } = "";
        public string MessageText { get; init; } = "";
        public TokenReward[] TokenRewards { get; init; } = [];
        public CurrencyReward[] CurrencyRewards { get; init; } = [];
        /// <summary>Called in the step that pays, so that the payment and the end of the debt are saved together.</summary>
        public Action? Claimed { get; init; }
    }

    [Stored] private Text _ribbonText = null!, _headerText = null!;
    [Stored] private ScrollableTextView _scrollableTextView = null!;
    [Stored] private MailPopupResizer _resizer = null!;
    [Stored] private ShinyButton _claimButton = null!;
    [Stored] private MailRewardsBlock _rewardsBlock = null!;

    private Data _letter = new();

    public ShinyButton ClaimButton => _claimButton;

    /// <summary>Whether the board with that id can take goods now. The board of a running event is made if need be.</summary>
    public static bool TryCheckGameContainer(string gameId) => gameId == GameService.MainContainerId
        || AdditionalGridEventDataManager.IsCurrent(gameId) && AdditionalGridEventDataManager.GameContainer is not null;

    protected override void OnCreate()
    {
        base.OnCreate();
        _claimButton.Click += Claim;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        if (viewParam is not Data)
            Log.Warning("[MailPopup] Unknown viewParam type");
        _letter = viewParam as Data ?? new();
        (_ribbonText.Value, _headerText.Value) = (_letter.RibbonText, _letter.HeaderText);
        _scrollableTextView.Init(_letter.MessageText);
        _resizer.Init();
        _rewardsBlock.Init(_letter);
        _claimButton.StartPunch(3);
    }

    protected override Task DoHide()
    {
        _claimButton.StopPunch();
        TooltipManager.DoHide();
        return base.DoHide();
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        _rewardsBlock.Dispose();
    }

    private void Claim()
    {
        if (ViewState != ViewState.Opened)
            return;
        DataFolder.WriteTogether();
        foreach (var (type, level, amount, board) in _letter.TokenRewards.Where(static reward => TryCheckGameContainer(reward.GameId)))
            GameService.GetGameContainer(board)?.MergeRewardManager.AddRewards(new(type, level), amount);
        foreach (var (currency, amount, _) in _letter.CurrencyRewards.Where(static reward => TryCheckGameContainer(reward.GameId)))
            PlayerDataManager.Receive(amount, currency, GamePlacement.MailReward, CurrencyBarUpdateType.Apply);
        _letter.Claimed.Raise();
        Close();
    }
}
