using Microsoft.Data.Sqlite;

namespace Lumora.Server;

/// <summary>
/// One SQLite file. Changes are made one at a time, in <see cref="Turns"/>. Reading waits for none of them and sees what was there when it began.
/// Values reach a query only as its parameters $1, $2 and so on, and a change is on the disk when its call returns.
/// </summary>
internal sealed class Database : IDisposable
{
    private const string Tables = """
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = FULL;
        CREATE TABLE IF NOT EXISTS players (
            id TEXT PRIMARY KEY, device_hash TEXT NOT NULL UNIQUE, display_name TEXT NOT NULL DEFAULT '');
        CREATE TABLE IF NOT EXISTS objects (
            player TEXT NOT NULL REFERENCES players, collection TEXT NOT NULL, key TEXT NOT NULL, value TEXT NOT NULL,
            PRIMARY KEY (player, collection, key));
        CREATE TABLE IF NOT EXISTS stored (
            player TEXT PRIMARY KEY REFERENCES players, objects INTEGER NOT NULL, characters INTEGER NOT NULL);
        INSERT INTO stored SELECT player, COUNT(*), SUM(LENGTH(value)) FROM objects WHERE NOT EXISTS (SELECT 1 FROM stored) GROUP BY player;
        CREATE TRIGGER IF NOT EXISTS object_added AFTER INSERT ON objects BEGIN
            INSERT INTO stored VALUES (NEW.player, 1, LENGTH(NEW.value))
                ON CONFLICT DO UPDATE SET objects = objects + 1, characters = characters + excluded.characters;
        END;
        CREATE TRIGGER IF NOT EXISTS object_changed AFTER UPDATE ON objects BEGIN
            UPDATE stored SET characters = characters + LENGTH(NEW.value) - LENGTH(OLD.value) WHERE player = NEW.player;
        END;
        CREATE TRIGGER IF NOT EXISTS object_removed AFTER DELETE ON objects BEGIN
            UPDATE stored SET objects = objects - 1, characters = characters - LENGTH(OLD.value) WHERE player = OLD.player;
        END;
        CREATE TABLE IF NOT EXISTS crowds (id TEXT PRIMARY KEY, characters INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS newcomers (player TEXT PRIMARY KEY REFERENCES players, crowd TEXT NOT NULL REFERENCES crowds);
        CREATE TABLE IF NOT EXISTS saves (
            player TEXT NOT NULL REFERENCES players, collection TEXT NOT NULL, id TEXT NOT NULL, version TEXT NOT NULL,
            PRIMARY KEY (player, collection));
        CREATE TABLE IF NOT EXISTS league_records (
            leaderboard TEXT NOT NULL, player TEXT NOT NULL REFERENCES players, season INTEGER NOT NULL, league INTEGER NOT NULL, division INTEGER NOT NULL,
            score INTEGER NOT NULL, reached_at INTEGER NOT NULL, next_league INTEGER,
            PRIMARY KEY (leaderboard, player, season));
        CREATE INDEX IF NOT EXISTS league_records_by_division ON league_records (leaderboard, season, league, division);
        CREATE TABLE IF NOT EXISTS league_writes (
            leaderboard TEXT NOT NULL, player TEXT NOT NULL REFERENCES players, id TEXT NOT NULL, season INTEGER NOT NULL, score INTEGER NOT NULL,
            PRIMARY KEY (leaderboard, player, id)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS mails (
            id TEXT PRIMARY KEY, player TEXT NOT NULL REFERENCES players, code INTEGER NOT NULL, title TEXT NOT NULL,
            description TEXT NOT NULL, attachment TEXT NOT NULL, claimed INTEGER NOT NULL DEFAULT 0);
        CREATE INDEX IF NOT EXISTS mails_by_player ON mails (player);
        """;

    private readonly SqliteConnection _connection;
    private readonly string _reading;
    private readonly Turns _turns = new();
    private readonly Lock _changing = new();
    private readonly Dictionary<string, SqliteCommand> _prepared = [];
    private SqliteTransaction? _transaction;

    public Database(string file)
    {
        _connection = new(new SqliteConnectionStringBuilder { DataSource = file, ForeignKeys = true, Pooling = false }.ToString());
        _connection.Open();
        Change(Tables);
        _reading = new SqliteConnectionStringBuilder { DataSource = file, Mode = SqliteOpenMode.ReadOnly }.ToString();
    }

    /// <summary>
    /// Changes the data and returns the number of rows that were affected. A request changes things only in <see cref="Together"/>.
    /// </summary>
    public int Change(string query, params object[] values)
    {
        lock (_changing)
            return Prepared(query, values).ExecuteNonQuery();
    }

    /// <summary>Reads rows. What <see cref="Together"/> has changed is seen only by its own work until that is done.</summary>
    public List<T> Read<T>(string query, Func<SqliteDataReader, T> row, params object[] values)
    {
        if (_changing.IsHeldByCurrentThread)
            return Read(Prepared(query, values), row);
        using var connection = new SqliteConnection(_reading);
        connection.Open();
        using var command = new SqliteCommand(query, connection);
        return Read(Fill(command, values), row);
    }

    /// <summary>Makes all changes of the work or, when it throws or returns false, none.</summary>
    public Task<bool> Together(HttpContext caller, Func<bool> work) => _turns.Take(caller, () =>
    {
        lock (_changing)
        {
            using var transaction = _transaction = _connection.BeginTransaction();
            try
            {
                if (!work())
                    return false;
                transaction.Commit();
                return true;
            }
            finally
            {
                _transaction = null;
            }
        }
    });

    public void Dispose()
    {
        using (var readers = new SqliteConnection(_reading))
            SqliteConnection.ClearPool(readers);
        _connection.Dispose();
    }

    private static List<T> Read<T>(SqliteCommand command, Func<SqliteDataReader, T> row)
    {
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(row(reader));
        return rows;
    }

    // Queries are kept: there are some twenty, and a batch runs one of them a thousand times.
    private SqliteCommand Prepared(string query, object[] values)
    {
        if (!_prepared.TryGetValue(query, out var command))
            _prepared.Add(query, command = new(query, _connection));
        command.Transaction = _transaction;
        return Fill(command, values);
    }

    private static SqliteCommand Fill(SqliteCommand command, object[] values)
    {
        command.Parameters.Clear();
        for (var i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"${i + 1}", values[i]);
        return command;
    }
}
