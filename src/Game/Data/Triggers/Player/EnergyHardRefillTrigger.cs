using Lumora.Meta;

namespace Lumora.Data;

/// <summary>A condition that is met when the player refills energy for gems.</summary>
public sealed class EnergyHardRefillTriggerData : BaseTriggerData;

public sealed class EnergyHardRefillTrigger : BaseGenericFeatureTrigger<EnergyHardRefillTriggerData>
{
    public EnergyHardRefillTrigger(EnergyHardRefillTriggerData data) : base(data) => MoreEnergyPopup.EnergyHardRefilled += OnEnergyHardRefilled;

    public override void Unsubscribe() => MoreEnergyPopup.EnergyHardRefilled -= OnEnergyHardRefilled;

    private void OnEnergyHardRefilled() => UnlockIf(true);
}
