namespace Engine;

/// <summary>Thrown when a file or text cannot be read. The message names the file, the line and the reason.</summary>
public sealed class ContentException(string file, int line, string reason, Exception? inner = null)
    : Exception(line > 0 ? $"{file}({line}): {reason}" : $"{file}: {reason}", inner);
