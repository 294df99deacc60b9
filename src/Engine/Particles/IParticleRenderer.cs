namespace Engine;

/// <summary>Marks what effects draw. Sparks that fly off do not make a button larger, so the bounds of elements leave these renderers out.</summary>
public interface IParticleRenderer;
