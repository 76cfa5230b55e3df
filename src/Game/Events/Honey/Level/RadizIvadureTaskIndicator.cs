using TaskType = Zimoweave.RadizIvadureTaskType;

namespace Zimoweave;

/// <summary>
/// Shows the jars of this level. Bees bring honey from the board, and used boosters fly in. A full jar flies to the
/// other jars that the level has brought, and an empty one takes its place.
/// </summary>
public sealed class RadizIvadureTaskIndicator : EventCounter
{
    private const float JarSize = 84, IntroJarSize = 190, FullJarSeconds = .4f;

    private readonly RadizIvadureTileController rules;
    private readonly BoardView view;
    private readonly Dictionary<TaskType, TaskProgressUI> taskUIs;
    /// <summary>The progress of each task that the jars show so far.</summary>
    private readonly Dictionary<TaskType, int> shownProgress = [];

    public RadizIvadureTaskIndicator(RadizIvadureTileController rules, BoardView view)
        : this(rules, view, rules.Tasks.ToDictionary(task => task.QuestType, task => MakeRow(task.Quest!, JarSize))) { }

    private RadizIvadureTaskIndicator(RadizIvadureTileController rules, BoardView view,
        Dictionary<TaskType, TaskProgressUI> rows)
        : base(rows.Values.First(), [.. rows.Values.Skip(1)])
    {
        this.rules = rules;
        this.view = view;
        taskUIs = rows;
        this.MakePill(102);
    }

    private static TaskProgressUI MakeRow(RadizIvadureTask task, float size)
    {
        var row = new TaskProgressUI(size);
        row.SetStrategy(new RadizIvadureTaskSetup(task));
        row.Setup(task.RequiredScore);
        return row;
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        Add(new TutorialObject(TutorialSceneObjectId.HoneyTasksUI));
        Listen(rules.LitCellSolved, (cell, isCorrect) =>
        {
            if (isCorrect) Fly(new Icon(HarvestTheme.Current.Bee, 92), view.CellToScreen(cell), 1);
        });
        Listen(TileManager.BoosterUsed, UpdateBoosters);
        Listen(BonusElementUi.UpdateStats, LoadJarsFromSnapshot);
        ShowScores();
        bool isLevelNew = !rules.Board.IsResumed && !rules.Board.HasBegun;
        if (isLevelNew && !Game.IsTutorial) IntroduceOn(view, MakeIntroduction);
    }

    private Node MakeIntroduction() => new()
    {
        Layout = Layout.Row(30), Children = [.. rules.Tasks.Select(task => MakeRow(task.Quest!, IntroJarSize))],
    };

    /// <summary>Lets the jars fly from the introduction to their places, one after the other.</summary>
    protected override Steps FlyToCounter(Node jars)
    {
        TaskProgressUI[] places = [.. taskUIs.Values];
        foreach (var place in places) place.Opacity = 0;
        using var showAtEnd = Lease("jars take their places", () =>
        {
            foreach (var place in places) place.Opacity = 1;
        });
        FadeIn(.2f);
        Routine? last = null;
        foreach (var (jar, place) in jars.Children.ToArray().Zip(places))
        {
            last = Start(Land(jar, place));
            yield return Wait.Seconds(.1f);
        }
        yield return last;
    }

    private static Steps Land(Node jar, Node place)
    {
        yield return FlyTo(place, jar);
        jar.Opacity = 0;
        place.Opacity = 1;
        place.Pulse(.3f, growth: .25f);
    }

    /// <summary>Updates the jars after a stored level has got its statistics back.</summary>
    private void LoadJarsFromSnapshot()
    {
        ShowScores();
        if (Jars > 0) BonusElementUi.EventBonus.Raise(null, HarvestTheme.Current.Jar, Jars);
    }

    private void ShowScores()
    {
        foreach (var task in rules.Tasks)
        {
            shownProgress[task.QuestType] = rules.ScoreOf(task.QuestType);
            taskUIs[task.QuestType].Setup(task.Quest!.MissingForNextJar(shownProgress[task.QuestType]));
        }
    }

    private int Jars => rules.Tasks.Sum(task => task.Quest!.JarsFor(shownProgress[task.QuestType]));

    protected override void Count(int worth) => UpdateProgress(TaskType.Fill);

    private void UpdateBoosters(Consumable booster)
    {
        // Both enums list the boosters in the same order.
        var type = (TaskType)(booster - Consumable.BoosterShovel);
        if (!taskUIs.TryGetValue(type, out var row) || rules.ScoreOf(type) <= shownProgress[type]) return;
        Node start = App.Current.Root.Find<BoosterMenuUi>()?.GetBoosterButton(booster) ?? (Node)this;
        WalletFlights.Instance.Fly(GameConstants.GetIconFor(booster), start.Center, row, () => UpdateProgress(type));
    }

    private void UpdateProgress(TaskType type)
    {
        if (!IsInTree || rules.Tasks.Find(task => task.QuestType == type)?.Quest is not { } task) return;
        shownProgress[type]++;
        int missing = task.MissingForNextJar(shownProgress[type]);
        // If the next jar needs the full amount, the last one has just become full.
        if (missing == task.RequiredScore) Start(SwitchJar(type, task));
        else if (!taskUIs[type].IsComplete) taskUIs[type].Setup(missing);
    }

    /// <summary>Replaces a full jar by a new one, which may have some filling already.</summary>
    private Steps SwitchJar(TaskType type, RadizIvadureTask task)
    {
        var row = taskUIs[type];
        row.SetTaskText("");
        row.UpdateProgress(1, isComplete: true);
        yield return row.Pulse(FullJarSeconds, growth: .25f);
        BonusElementUi.EventBonus.Raise(row, HarvestTheme.Current.Jar, Jars);
        row.Setup(task.MissingForNextJar(shownProgress[type]));
        row.GrowIn(overshoot: 2);
    }
}
