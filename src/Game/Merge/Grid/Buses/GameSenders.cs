namespace Lumora.Merge;

/// <summary>The holder that an event is about. Only the select bus sends none: the selection was cleared.</summary>
public record WrapperGameSender(TokenWrapper Wrapper);

/// <summary>A dragged holder and the cell under it, which is none outside the board.</summary>
public sealed record WrapperCellGameSender(TokenWrapper Wrapper, Cell? Cell) : WrapperGameSender(Wrapper);

/// <summary>The dragged holder and the target of a merge. After it the dragged one is back in the pool and only remembers its record.</summary>
public sealed record WrapperWrapperGameSender(TokenWrapper Wrapper, TokenWrapper Other) : WrapperGameSender(Wrapper);

public abstract record BaseGameEventParam;

/// <summary>The merge has made something that the player never had.</summary>
public sealed record NewTokenGameEventParam : BaseGameEventParam;
