namespace Lumora;

/// <summary>The element that <see cref="FloatingMessage"/> shows. Each look has its own class, because the recycler distinguishes elements by
/// class.</summary>
[Needs(typeof(Text))]
public class FloatingMessageElement : Element, IRecyclable
{
    public Text Text => field ??= Get<Text>()!;
}

public sealed class EnergyFloatingMessageElement : FloatingMessageElement;
