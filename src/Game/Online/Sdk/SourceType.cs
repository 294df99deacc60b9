namespace Lumora.Online;

/// <summary>How the player got an item.</summary>
public enum SourceType { Free = 1, Ads = 2, SoftCurrency = 3, HardCurrency = 4, IAP = 5 }
