namespace Lumora.Online;

/// <summary>The ads that the desktop has a stand-in for.</summary>
public enum AdKind { Interstitial, Rewarded }
