namespace Engine;

public enum ParticleSheet
{
    /// <summary>Each sprite is a frame.</summary>
    Sprites,
    /// <summary>The first sprite holds all frames in rows, from the upper left.</summary>
    Grid,
}
