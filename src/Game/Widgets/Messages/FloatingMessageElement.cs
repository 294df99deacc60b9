namespace Lumora;

/// <summary>What <see cref="FloatingMessage"/> shows. Each look is a class, because the recycler lends by class.</summary>
[Needs(typeof(Text))]
public class FloatingMessageElement : Element, IRecyclable
{
    public Text Text => field ??= Get<Text>()!;
}

public sealed class EnergyFloatingMessageElement : FloatingMessageElement;
