namespace Lumora.Merge;

/// <summary>Listens to a bus of the board. It gets every event, unless a subclass chooses among them.</summary>
public class BaseGameListener<TSender>(Action<TSender, BaseGameEventParam?> action)
{
    public virtual bool IsSuitable(TSender sender) => true;
    public void Invoke(TSender sender, BaseGameEventParam? param) => action(sender, param);
}

/// <summary>Listens only to events about tokens whose current modifier is of the given class.</summary>
public class ModifierTypeCheckListener<TSender, TModifier>(Action<TSender, BaseGameEventParam?> action) : BaseGameListener<TSender>(action)
    where TSender : WrapperGameSender
    where TModifier : BaseTokenModifier
{
    public override bool IsSuitable(TSender sender) => sender.Wrapper != null && sender.Wrapper.TokenData.Modifier is TModifier;
}

public sealed class ModifierTypeCheckListener<TModifier>(Action<WrapperGameSender, BaseGameEventParam?> action)
    : ModifierTypeCheckListener<WrapperGameSender, TModifier>(action)
    where TModifier : BaseTokenModifier;
