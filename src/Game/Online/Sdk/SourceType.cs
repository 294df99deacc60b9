namespace Lumora.Online;

/// <summary>How the player got an item that is named in a report.</summary>
public enum SourceType { Free = 1, Ads = 2, SoftCurrency = 3, HardCurrency = 4, IAP = 5 }
