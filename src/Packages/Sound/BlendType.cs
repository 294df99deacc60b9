namespace Velmoran;

/// <summary>How one track gives way to the next.</summary>
public enum BlendType
{
    /// <summary>The new track starts at once, while the old one fades out.</summary>
    Crossfade,
    /// <summary>The old track fades out before the new one starts.</summary>
    Fade,
}

public enum MusicType { Regular, Ambient }
