using Engine;

namespace Velmoran.ObjectPool;

/// <summary>Runs the routines of a pool.</summary>
public sealed class RoutineRunner : Component;
