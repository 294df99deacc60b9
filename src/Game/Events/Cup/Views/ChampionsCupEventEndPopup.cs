using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Online;
using static Lumora.Events.ChampionsCupEventConfig;
using static Lumora.Events.MergeCatchEventConfig;

namespace Lumora.Events;

/// <summary>
/// Shows how the last season of the cup ended and what the player has won. The button that pays the prizes is the only way to close it.
/// </summary>
public sealed class ChampionsCupEventEndPopup : Popup
{
    /// <summary>The time before the first prize appears, in seconds. The animation of the league's picture has ended by then.</summary>
    private const float RewardsDelay = 0.6f;
    /// <summary>The time between the appearance of two prizes, in seconds.</summary>
    private const float RewardStep = 0.16f;
    /// <summary>The level of the token whose picture is shown for a prize in a currency.</summary>
    private const int CurrencyLevel = 3;
    private const string RewardKey = "ChampionsCupRewardView";

    public new sealed class Param(List<MailService.MailDto> mails) : ViewParam
    {
        public List<MailService.MailDto> Mails { get; } = mails;
        public LeagueResultType ResultType { get; } = ChampionsCupEventDataManager.PreviousLeagueType switch
        {
            { } played when played < ChampionsCupEventManager.LeagueType => LeagueResultType.Demotion,
            { } played when played == ChampionsCupEventManager.LeagueType => LeagueResultType.Staying,
            _ => LeagueResultType.Promotion,
        };
    }

    public readonly record struct ChampionsTokenData(TokenType TokenType, int Amount, int Level);

    [Stored] private Text _promotionText = null!, _leagueText = null!;
    [Stored] private Image _leagueImage = null!;
    [Stored] private HorizontalLayout _layout = null!;
    /// <summary>The container of the prizes. It is hidden when the player has won nothing.</summary>
    [Stored] private SceneObject _rewards = null!;
    [Stored] private ShinyButton _claimButton = null!;
    [Stored] private Text _buttonText = null!;
    [Stored] private SerializedDictionary<LeagueResultType, string> _promotionTexts = [];
    [Stored] private AnimationsSet _rewardsAnimation = null!;
    [Stored] private ParticleSystem _vfx = null!;

    private readonly List<string> _mailIds = [];
    private readonly List<TokenReward> _tokenRewards = [];
    private readonly List<CurrencyReward> _currencyRewards = [];

    public ShinyButton ClaimButton => _claimButton;

    protected override void OnCreate()
    {
        base.OnCreate();
        _claimButton.Click += OnClaimButtonClicked;
    }

    protected override Task OnBeforeOpenStartAsync(ViewParam? param) => _leagueImage.ShowLeague(ChampionsCupEventManager.LeagueType);

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        if (viewParam is not Param param)
        {
            Log.Error($"Unknown param type: {viewParam?.GetType().Name}");
            return;
        }
        var league = ChampionsCupEventManager.LeagueType;
        _leagueText.Value = TextLocalization.GetTranslations($"ChampionsCupEvent/League/{league}/Full");
        _promotionText.Value = TextLocalization.GetTranslations(_promotionTexts[param.ResultType], _leagueText.Value);
        _claimButton.StartPunch(3);
        Count(param.Mails, GetLeagueData(ChampionsCupEventDataManager.PreviousLeagueType ?? LeagueType.Bronze));
        Show().Forget();
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        _layout.Clear(release: true);
        _rewardsAnimation.Clear();
        _claimButton.StopPunch();
        _leagueImage.HideLeague();
        _vfx.Stop(clear: true);
        _mailIds.Clear();
        _tokenRewards.Clear();
        _currencyRewards.Clear();
    }

    /// <summary>
    /// Adds up the prizes for all seasons whose results have not been claimed. They are all calculated for the given league, that of the oldest of
    /// these seasons.
    /// </summary>
    private void Count(List<MailService.MailDto> mails, LeagueData played)
    {
        foreach (var mail in mails)
        {
            if (ChampionsCupEventManager.GetPlace(mail) is not { } place)
                continue;
            _mailIds.Add(mail.id!);
            Log.Info($"[CHAMPIONS CUP EVENT END POPUP] reward place {place}");
            var reward = played.RewardConfigs.ElementAtOrDefault(place - 1);
            if (reward is { HasCurrencyReward: true })
                MergeCurrencyReward(reward.CurrencyReward);
            else if (reward is { HasTokenReward: true })
                MergeTokenReward(reward.TokenReward);
        }
    }

    private void MergeTokenReward(TokenReward reward)
    {
        var known = _tokenRewards.Find(other => other.TokenType == reward.TokenType && other.TokenLevel == reward.TokenLevel);
        if (known is not null)
            _tokenRewards.Remove(known);
        _tokenRewards.Add(new(reward.TokenType, reward.TokenLevel, reward.TokenAmount + (known?.TokenAmount ?? 0)));
    }

    private void MergeCurrencyReward(CurrencyReward reward)
    {
        var known = _currencyRewards.Find(other => other.Currency == reward.Currency);
        if (known is not null)
            _currencyRewards.Remove(known);
        _currencyRewards.Add(new(reward.Currency, reward.Amount + (known?.Amount ?? 0)));
    }

    private async Task Show()
    {
        var alive = Alive;
        ChampionsTokenData[] shown =
        [
            .. _currencyRewards.Select(static reward => new ChampionsTokenData(reward.Currency.GetTokenType(), reward.Amount, CurrencyLevel)),
            .. _tokenRewards.Select(static reward => new ChampionsTokenData(reward.TokenType, reward.TokenAmount, reward.TokenLevel)),
        ];
        _rewards.SetActive(shown.Length > 0);
        _buttonText.Value = shown.Length > 0 ? Texts.Common.Claim : Texts.Common.OK;
        var views = await Task.WhenAll(shown.Select(static _ => AddressableRecycler.Get<ChampionsCupRewardView>(RewardKey)));
        if (alive.IsCancellationRequested)
        {
            foreach (var view in views)
                AddressableRecycler.Release(view);
            return;
        }

        List<Task> loads = [];
        for (var i = 0; i < shown.Length; i++)
        {
            if (views[i] is not { } view)
                continue;
            loads.Add(view.Init(shown[i].TokenType, shown[i].Level, shown[i].Amount));
            _rewardsAnimation.Add(view.Animation);
            _layout.Add(view);
            view.PlayRewardVFX(i);
        }
        _rewardsAnimation.Hide();
        for (var i = 0; i < views.Length; i++)
            views[i]?.Animation.DoShow(RewardsDelay + i * RewardStep).Forget();
        await Task.WhenAll(loads).WaitAsync(alive);
        _vfx.Play();
    }

    /// <summary>Pays the prizes and marks their results as claimed. Both are saved together, so that no result is paid twice or lost.</summary>
    private void OnClaimButtonClicked()
    {
        if (ViewState != ViewState.Opened)
            return;
        DataFolder.WriteTogether();
        foreach (var reward in _currencyRewards)
        {
            PlayerDataManager.Receive(reward.Amount, reward.Currency, GamePlacement.ChampionsCupEventReward, CurrencyBarUpdateType.None);
            MainTopBar.Get(reward.Currency)?.Apply(0.8f, 0, undo: false).Forget();
        }
        foreach (var reward in _tokenRewards)
            GameService.MainGameContainer.MergeRewardManager.AddRewards(new(reward.TokenType, reward.TokenLevel), reward.TokenAmount);
        ChampionsCupEventDataManager.OnLeagueResultClaimed();
        MailService.ClaimMailRewards([.. _mailIds.Where(static id => !TownCup.Claim(id))]);
        CloseLast();
    }
}
