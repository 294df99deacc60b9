namespace Lumora.Data;

/// <summary>A condition on the total of a currency that was ever spent, which stands on the left of the operator.</summary>
public sealed class SpentCurrencyTriggerData : BaseOperatorTriggerData
{
    public Currency TargetCurrency = Currency.Stars;
    public int Amount;
}

public sealed class SpendCurrencyTrigger : BaseGenericFeatureTrigger<SpentCurrencyTriggerData>
{
    public SpendCurrencyTrigger(SpentCurrencyTriggerData data) : base(data)
    {
        if (!UnlockIf(IsMet))
            PlayerDataManager.CurrencySpent += OnCurrencySpent;
    }

    private bool IsMet => Data.Operator.Operator(PlayerDataManager.GetSpentCurrency(Data.TargetCurrency), Data.Amount);

    public override void Unsubscribe() => PlayerDataManager.CurrencySpent -= OnCurrencySpent;

    private void OnCurrencySpent(CurrencyTransactionInfo spent) => UnlockIf(spent.Currency == Data.TargetCurrency && IsMet);
}
