namespace Engine;

/// <summary>A file or text that cannot be read as it should. The message names the file, the line and the reason.</summary>
public sealed class ContentException(string file, int line, string reason, Exception? inner = null)
    : Exception(line > 0 ? $"{file}({line}): {reason}" : $"{file}: {reason}", inner);
