namespace Lumora.Events;

/// <summary>Shows the reward of the event's last level in front of the popup that is open. A tap anywhere closes it.</summary>
public sealed class AdditionalGridEventPrizePopup : Element, IClickable
{
    [Stored] private BaseUiAnimation _animation = null!;
    /// <summary>The views of which each shows one part of the reward. If the reward has more parts, the rest is not shown.</summary>
    [Stored] private EventRewardView[] _rewards = [];
    /// <summary>An animated scene behind the rewards, which starts over each time they are shown.</summary>
    [Stored] private SkeletonAnimation? _scene;

    public event Action? Click;

    /// <summary>Shows the given reward, with its currency first.</summary>
    public void SetData(EventReward reward, bool isPremium)
    {
        var next = 0;
        if (reward.HasCurrency)
            _rewards[next++].SetData(reward.CurrencyReward.Currency, reward.CurrencyReward.Amount, isPremium);
        foreach (var token in reward.TokensReward.Take(_rewards.Length - next))
            _rewards[next++].SetData(token.TokenType, token.TokenLevel, token.TokenAmount, isPremium).Forget();
        foreach (var (i, view) in _rewards.Index())
            view.Object.SetActive(i < next);
    }

    public void DoShow()
    {
        _scene?.SetAnimation(0, "Open", loop: false);
        _scene?.State.AddAnimation(0, "Idle", loop: true);
        _animation.DoShow(0).Forget();
        Collider!.Enabled = true;
    }

    public void DoHide()
    {
        _animation.DoHide(0).Forget();
        Collider!.Enabled = false;
    }

    public void Hide()
    {
        _animation.Hide();
        Collider!.Enabled = false;
    }

    public void OnClick() => Click.Raise();
}
