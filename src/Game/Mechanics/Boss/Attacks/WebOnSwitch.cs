namespace Zimoweave;

/// <summary>
/// The spider's web over the switch between filling and crossing. It shows after how many moves it tears.
/// </summary>
public sealed class WebOnSwitch : Node
{
    private readonly TileManager board;
    private readonly Badge count;

    public WebOnSwitch(TileManager board)
    {
        this.board = board;
        Size = Length.Fill;
        Active = false;
        BlocksTouches = true;
        Children = [new Icon("spider-web", 190), count = new Badge("3")];
    }

    protected override void OnEnter()
    {
        Listen(board.playerInput.MoveRefused, Shake);
        Listen(board.BossChanged, () =>
        {
            Active = false;
            if (board.theBoss is not SpiderBoss spider) return;
            // The web is visible as soon as it begins to pull the switch over. Only after that is the switch locked to
            // crossing, and blockedCross true.
            Listen(spider.SwitchPulled, () => Show(spider, isWebThere: true, InputMode.Cross));
            Listen(spider.WebChanged, () => Show(spider, spider.blockedCross, Game.inputMode));
        });
    }

    /// <summary>
    /// Shakes the web when the player tries to fill a cell or to turn the switch, to show why this doesn't work.
    /// </summary>
    private void Shake()
    {
        AudioManager.Instance.PlaySound(AudioType.UI_ButtonClick);
        Shake(.4f, angle: .12f);
    }

    protected override bool OnTouch(Touch touch)
    {
        if (touch.Phase == TouchPhase.Press) Shake();
        return true;
    }

    private void Show(SpiderBoss spider, bool isWebThere, InputMode mode)
    {
        bool appears = isWebThere && !Active;
        Active = isWebThere;
        Up<CrossButtonHelper>()?.SlideTo(mode);
        if (!Active) return;
        count.Text = spider.webMoves.ToString();
        if (appears) Tween(.3f, t => Scale = 1.6f - .6f * t, Ease.OutBack);
        else Pulse(.3f, growth: .1f);
    }
}
