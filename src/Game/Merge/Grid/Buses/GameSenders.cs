namespace Lumora.Merge;

/// <summary>The holder that an event on a bus is about. It is null only on the select bus, when the selection has been cleared.</summary>
public record WrapperGameSender(TokenWrapper Wrapper);

/// <summary>A dragged holder and the cell under it, which is null outside the board.</summary>
public sealed record WrapperCellGameSender(TokenWrapper Wrapper, Cell? Cell) : WrapperGameSender(Wrapper);

/// <summary>The dragged holder and the target of a merge. After the merge the dragged one is back in its pool with only its record left.</summary>
public sealed record WrapperWrapperGameSender(TokenWrapper Wrapper, TokenWrapper Other) : WrapperGameSender(Wrapper);

public abstract record BaseGameEventParam;

/// <summary>Says that a merge has made something the player never had before.</summary>
public sealed record NewTokenGameEventParam : BaseGameEventParam;
