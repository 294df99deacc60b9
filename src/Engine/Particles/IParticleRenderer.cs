namespace Engine;

/// <summary>Marks the renderers of effects. The bounds of elements leave them out, because sparks that fly off do not make a button larger.</summary>
public interface IParticleRenderer;
