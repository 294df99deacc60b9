/*
 * Pays for a visit to a social page in two steps. A tap opens the link and starts listening for
 * the application's focus; when focus returns, listening stops and the reward, if one is left, is
 * paid. Closing the settings popup calls off a pending visit through ForgetVisit.
 */
using Lumora.Data;

namespace Lumora;

/// <summary>Opens one of the game's social pages in the browser, and pays a reward when the player comes back.</summary>
public sealed class SocialButton : NiceUiButton
{
    private const int Particles = 7;

    [Stored] private SocialNetwork _network;
    [Stored] private SceneObject _reward = null!;
    [Stored] private Text _rewardText = null!;

    private SocialSeries Series => field ??= new(_network);

    public void UpdateReward()
    {
        _reward.SetActive(Series.Reward.HasValue);
        _rewardText.Value = $"+{Series.Reward}";
    }

    /// <summary>
    /// Removing a handler that is not attached does nothing, so this may be called at any time.
    /// </summary>
    public void ForgetVisit() => MainThreadHelper.ApplicationFocusChanged -= OnFocusChanged;

    protected override void OnWake() => Click += Visit;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ForgetVisit();
    }

    private void Visit()
    {
        if (Series.Link is not { } link || !Device.OpenAddress(link))
            return;
        // Several taps before the browser opens count as one visit.
        ForgetVisit();
        MainThreadHelper.ApplicationFocusChanged += OnFocusChanged;
    }

    private void OnFocusChanged(bool hasFocus)
    {
        // Losing focus to the browser keeps the handler attached for the return.
        if (!hasFocus)
            return;
        ForgetVisit();
        if (Series.Reward is { } gems)
            Pay(gems).Forget();
    }

    private async Task Pay(int gems)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        // This comes before the first await, so a further visit during the animation finds the
        // next page's reward.
        Series.MoveOn();
        PlayerDataManager.Receive(gems, Currency.Gems, GamePlacement.SettingsPopup_Subscribe, CurrencyBarUpdateType.None);
        if (MainTopBar.Get(Currency.Gems) is { } bar)
        {
            // Read before DoShow, to restore the bar afterwards.
            var (wasShown, layer) = (bar.IsShowed, bar.Object.Layer);
            bar.DoShow(LayerHelper.MessageBox).Forget();
            await bar.ApplyWithEffects(Position, LayerHelper.MessageBox, Particles).WaitAsync(Game.Running);
            (wasShown ? bar.ChangeLayer(layer) : bar.DoHide()).Forget();
        }
        UpdateReward();
    }
}
