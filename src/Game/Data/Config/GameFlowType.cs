namespace Lumora.Data;

/// <summary>How board, house and story follow each other.</summary>
public enum GameFlowType { Default = 0, Linear = 1, LinearNoEpisodes = 2, Mergeless = 3 }
