using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// Reads the file of a tutorial, and accepts only a correct one: a wrong action, field or cell is an error that names
/// its line. A cell is written as [row, column], a place as [x, y], and an action has the name of its class.
/// </summary>
public sealed class TutorialFile : JsonConverter
{
    private static readonly Dictionary<string, Type> actions =
        Subclasses.Of<InvokableTutorialActionBase>().ToDictionary(type => type.Name);

    /// <summary>
    /// The size of the board that the file named last. The cells after it must lie on this board. Null if the tutorial
    /// runs over a level, whose size isn't known yet.
    /// </summary>
    private Vector2Int? boardSize;

    public static Tutorial Read(string text)
    {
        var json = JObject.Parse(text);
        var file = new TutorialFile();
        foreach (var name in json[nameof(Tutorial.tutorialLevels)] ?? new JArray()) file.ReadBoardSize(name);
        var serializer = new JsonSerializer
        {
            MissingMemberHandling = MissingMemberHandling.Error, Converters = { file },
        };
        return json.ToObject<Tutorial>(serializer)!;
    }

    private void ReadBoardSize(JToken name)
    {
        var board = new LevelModel();
        try
        {
            var file = TextAsset.Load(Tutorial.GetLevelPath($"{name}"));
            if (file == null) throw CreateError(name, $"There is no board '{name}'");
            board.Setup(file, GameMode.Regular);
        }
        catch (LevelFileException e)
        {
            throw CreateError(name, e.Message);
        }
        boardSize = new(board.levelPattern.GetLength(0), board.levelPattern.GetLength(1));
    }

    private static JsonException CreateError(IJsonLineInfo lineInfo, string problem) =>
        new JsonSerializationException($"{problem}, line {lineInfo.LineNumber}");

    public override bool CanConvert(Type type) => type == typeof(InvokableTutorialActionBase)
        || type == typeof(Vector2Int) || type == typeof(Vector2) || type == typeof(Vector4);

    public override object ReadJson(JsonReader reader, Type type, object? existingValue, JsonSerializer serializer)
    {
        var token = JToken.Load(reader);
        if (type == typeof(InvokableTutorialActionBase)) return ReadAction(token, serializer);
        int requiredCount = type == typeof(Vector4) ? 4 : 2;
        bool areNumbers = token.All(number => number.Type is JTokenType.Integer or JTokenType.Float);
        if (!areNumbers || token.Count() != requiredCount)
            throw CreateError(token, $"{requiredCount} numbers are needed");
        float[] numbers = [.. token.Select(number => (float)number)];
        if (type == typeof(Vector2)) return new Vector2(numbers[0], numbers[1]);
        if (type == typeof(Vector4)) return new Vector4(numbers);
        var cell = new Vector2Int((int)numbers[0], (int)numbers[1]);
        return IsOnBoard(cell) ? cell : throw CreateError(token, $"{cell} lies outside the board");
    }

    private bool IsOnBoard(Vector2Int cell) => cell.x >= 0 && cell.y >= 0
        && (boardSize is not { } board || cell.x < board.x && cell.y < board.y);

    private InvokableTutorialActionBase ReadAction(JToken token, JsonSerializer serializer)
    {
        string name = $"{token["action"]}";
        if (!actions.TryGetValue(name, out var type)) throw CreateError(token, $"There is no action '{name}'");
        var fields = (JObject)token;
        fields.Remove("action");
        var action = (InvokableTutorialActionBase)Activator.CreateInstance(type)!;
        serializer.Populate(fields.CreateReader(), action);
        if (action is LoadBoardTutorialAction)
            ReadBoardSize(fields[nameof(LoadBoardTutorialAction.levelDataToLoad)] ?? token);
        return action;
    }

    public override bool CanWrite => false;
    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        throw new NotSupportedException();
}
