namespace Engine.Desktop.OpenGl;

/// <summary>Without a GPU there is no game to show. The message tells the player what it needs.</summary>
internal sealed class GpuException(string reason) : Exception($"The game needs a graphics card whose driver has OpenGL 3.3 or newer. {reason}");
