namespace Lumora.Merge;

/// <summary>The data of a board event about one token. The token is null only when the selection has been cleared.</summary>
public record WrapperGameSender(TokenWrapper Wrapper);

/// <summary>The data of a board event about a dragged token and the cell under it, which is null outside the board.</summary>
public sealed record WrapperCellGameSender(TokenWrapper Wrapper, Cell? Cell) : WrapperGameSender(Wrapper);

/// <summary>
/// The data of a board event about a merge: the dragged token and the one that it was dropped on. After the merge, only the record of the dragged one
/// is still valid.
/// </summary>
public sealed record WrapperWrapperGameSender(TokenWrapper Wrapper, TokenWrapper Other) : WrapperGameSender(Wrapper);

public abstract record BaseGameEventParam;

/// <summary>Added to the event of a merge whose result the player has never had before.</summary>
public sealed record NewTokenGameEventParam : BaseGameEventParam;
