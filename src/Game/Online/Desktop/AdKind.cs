namespace Lumora.Online;

/// <summary>The kinds of ads for which the desktop has a replacement.</summary>
public enum AdKind { Interstitial, Rewarded }
