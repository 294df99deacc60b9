namespace Velmoran;

/// <summary>How one track gives way to the next.</summary>
public enum BlendType
{
    /// <summary>The new one starts at once, while the old one fades out.</summary>
    Crossfade,
    /// <summary>The old one fades out first.</summary>
    Fade,
}

public enum MusicType { Regular, Ambient }
