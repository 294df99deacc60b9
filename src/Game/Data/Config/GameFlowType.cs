namespace Lumora.Data;

/// <summary>The way in which board, house and stories follow each other. Outside <see cref="Default"/> missions set the order.</summary>
public enum GameFlowType { Default = 0, Linear = 1, LinearNoEpisodes = 2, Mergeless = 3 }
