namespace Engine;

/// <summary>The one folder that belongs to the game. A file is written beside the old one and then put in its place.</summary>
public static class DataFolder
{
    public static string? Path => Game.Current.Options.DataFolder;
    public static byte[]? Read(string name) => throw new NotImplementedException();
    public static void Write(string name, ReadOnlySpan<byte> data) => throw new NotImplementedException();
    public static bool Exists(string name) => throw new NotImplementedException();
    public static bool Delete(string name) => throw new NotImplementedException();
    public static IReadOnlyList<string> List(string pattern = "*") => throw new NotImplementedException();
    /// <summary>Empties the folder, subfolders included.</summary>
    public static void Clear() => throw new NotImplementedException();
}

/// <summary>Small settings by key. They survive a crash.</summary>
public static class Preferences
{
    public static int GetInt(string key, int otherwise = 0) => throw new NotImplementedException();
    public static void SetInt(string key, int value) => throw new NotImplementedException();
    public static string GetText(string key, string otherwise = "") => throw new NotImplementedException();
    public static void SetText(string key, string value) => throw new NotImplementedException();
    public static bool Has(string key) => throw new NotImplementedException();
    public static void Delete(string key) => throw new NotImplementedException();
    public static void Clear() => throw new NotImplementedException();
}
