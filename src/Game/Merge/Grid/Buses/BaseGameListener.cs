namespace Lumora.Merge;

/// <summary>
/// A listener to one of the board's event senders (<see cref="GameEventSender{TSender}"/>). It gets every event, unless a subclass chooses among
/// them.
/// </summary>
public class BaseGameListener<TSender>(Action<TSender, BaseGameEventParam?> action)
{
    public virtual bool IsSuitable(TSender sender) => true;
    public void Invoke(TSender sender, BaseGameEventParam? param) => action(sender, param);
}

/// <summary>A listener that only gets events about tokens whose outermost saved state is of the given class, such as those in a web.</summary>
public class ModifierTypeCheckListener<TSender, TModifier>(Action<TSender, BaseGameEventParam?> action) : BaseGameListener<TSender>(action)
    where TSender : WrapperGameSender
    where TModifier : BaseTokenModifier
{
    public override bool IsSuitable(TSender sender) => sender.Wrapper != null && sender.Wrapper.TokenData.Modifier is TModifier;
}

public sealed class ModifierTypeCheckListener<TModifier>(Action<WrapperGameSender, BaseGameEventParam?> action)
    : ModifierTypeCheckListener<WrapperGameSender, TModifier>(action)
    where TModifier : BaseTokenModifier;
