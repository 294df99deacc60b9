namespace Lumora.Data;

/// <summary>A condition on the balance of a currency, which stands on the left of the operator.</summary>
public sealed class CurrentCurrencyTriggerData : BaseOperatorTriggerData
{
    public Currency TargetCurrency = Currency.Stars;
    public int Amount;
}

public sealed class CurrentCurrencyTrigger : BaseGenericFeatureTrigger<CurrentCurrencyTriggerData>
{
    public CurrentCurrencyTrigger(CurrentCurrencyTriggerData data) : base(data)
    {
        if (!UnlockIf(IsMet))
            PlayerDataManager.CurrencyChanged += OnCurrencyChanged;
    }

    private bool IsMet => Data.Operator.Operator(PlayerDataManager.GetQuantity(Data.TargetCurrency), Data.Amount);

    public override void Unsubscribe() => PlayerDataManager.CurrencyChanged -= OnCurrencyChanged;

    private void OnCurrencyChanged() => UnlockIf(IsMet);
}
