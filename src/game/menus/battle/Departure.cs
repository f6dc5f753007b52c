using lumet.tarn.type;

namespace form;

/// <summary>A party leaves: it walks through a picture, its supporters behind.</summary>
[Menu(SubForm.TYPE_DEPARTURE, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class Departure(int occasion, List<Departure.ActorEntity> actorEntities1, List<Departure.ActorEntity> actorEntities2) : SubForm
{
    private static readonly string[] DEPARTURE_TITLES = ["初の出発", "出発", "討伐に出発"];
    private static readonly string[] DEPARTURE_MODE_NAMES = ["派遣", "調査", "討伐"];

    internal readonly List<ActorEntity> actorEntities1_ = actorEntities1, actorEntities2_ = actorEntities2;

    /// <summary>Somebody who walks through the picture of a departure or a return.</summary>
    public sealed class ActorEntity(Entity entity)
    {
        public readonly Entity Entity = entity;
        public Point Pos;
        public int Frame;

        /// <summary>
        /// Half the width of the figure. When the figure's middle is so far beyond the left edge of the picture, nothing of the figure is seen.
        /// </summary>
        internal int HalfWidth => !Entity.hasMonster ? 12 : Entity.monster.data.size switch { MonsterData.SIZE_XL => 72, MonsterData.SIZE_L => 48, _ => 24 };

        internal int Exit => Entity.hasMonster && Entity.monster.data.size is MonsterData.SIZE_L or MonsterData.SIZE_XL ? -HalfWidth : -24;

        internal void Walk(int step)
        {
            Pos.X -= step;
            Frame++;
        }
    }

    /// <summary>After a tap the party hurries.</summary>
    private bool isRunning_;
    /// <summary>One of DEPARTURE_MODE_….</summary>
    private readonly int occasion_ = occasion;

    /// <summary>How far the road goes on at each side of the scene, up to the edges of a wide screen.</summary>
    private int BesideRoad => (GetGameWidth() - WalkSceneWidth) / 2;

    protected override void OnInit()
    {
        for (int i = 0; i < actorEntities1_.Count; i++) actorEntities1_[i].Pos = new Point(BesideRoad + 270 + 24 * i, 86);
        int left = BesideRoad + 302 + 24 * actorEntities1_.Count;
        foreach (ActorEntity actor in actorEntities2_)
        {
            actor.Pos = new Point(left + actor.HalfWidth, 95);
            left += 2 * actor.HalfWidth;
        }
    }

    protected override void OnUpdate()
    {
        // A long way is walked with longer steps.
        int step = isRunning_ ? 20 : 2 + BesideRoad / 100;
        foreach (ActorEntity actor in actorEntities1_) actor.Walk(step);
        foreach (ActorEntity actor in actorEntities2_) actor.Walk(step);
        ActorEntity? last = actorEntities2_.LastOrDefault() ?? actorEntities1_.LastOrDefault();
        bool done = last == null || last.Pos.X <= last.Exit - BesideRoad, tapped = canvas_.CheckKeyPulse(Canvas.KEY_SELECT);
        if (done)
        {
            actorEntities1_.Clear();
            actorEntities2_.Clear();
            Pop();
        }
        else if (tapped) isRunning_ = true;
    }

    protected override void OnDraw(Graphics g) => DrawWalkScene(g, LT(DEPARTURE_TITLES[occasion_]), GetText(), () =>
    {
        foreach (ActorEntity actor in actorEntities1_) DepartureDrawActorEntity(g, actor);
        foreach (ActorEntity actor in actorEntities2_) DepartureDrawActorEntity(g, actor);
        if (actorEntities1_ is [{ Pos.X: >= 80 and <= 160 } first, ..]) DepartureDrawBalloon(g, LT("いってきます!"), first);
        if (actorEntities2_ is [{ Pos.X: >= 120 and <= 176 } follower, ..]) DepartureDrawBalloon(g, LT("私も行きます!"), follower);
    });

    private string GetText()
    {
        if (actorEntities1_ is not [var first, ..]) return "";
        string name = first.Entity.hasMonster ? first.Entity.monster.data.name : first.Entity.human.name;
        string text = actorEntities1_.Count > 1 ? "<0>さん達<br><1>先に出発します!" : "<0>さん<br><1>先に出発します!";
        return LT(text, [name, LT(DEPARTURE_MODE_NAMES[occasion_])]);
    }

    private void DepartureDrawActorEntity(Graphics g, ActorEntity actor)
    {
        if (actor.Entity.hasHuman) DrawHuman(g, actor.Entity, actor.Pos.X, actor.Pos.Y, 0, isRunning_ ? ResChara.Run : ResChara.ArmedWalk,
            Direction.DOWN, actor.Frame);
        else if (actor.Entity.hasMonster)
            DrawMonsterEx(g, actor.Entity.monster.data, actor.Pos.X, actor.Pos.Y, 0, Direction.DOWN, actor.Frame * (isRunning_ ? 10 : 2));
    }

    private static void DepartureDrawBalloon(Graphics g, string text, ActorEntity actor) =>
        DrawWalkerBalloon(g, text, actor.Pos.X, actor.Pos.Y - 25, actor.Frame);
}
