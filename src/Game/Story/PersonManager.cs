namespace Lumora.Story;

public static class PersonManager
{
    /// <summary>Upper and lower case count.</summary>
    public static Person ParsePerson(string? name, Person defaultValue) => EnumUtils.Parse(name, defaultValue);
}
