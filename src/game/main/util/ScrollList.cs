namespace ext.util;

/// <summary>
/// The geometry of a list that's scrolled: a grid of equal elements, moved by drags and keys. Whoever owns it draws the elements, hands
/// it the touches, and calls <see cref="Update"/> in every update.
/// </summary>
/// <param name="width">elements side by side</param>
/// <param name="height">lines in sight</param>
/// <param name="elementsNum">how many elements there are</param>
/// <param name="elementsMaxNum">how many places there are: more than elements where some stay empty</param>
/// <param name="valueType">how a touch reports its element: <see cref="DEFAULT_VALUE_TYPE"/> writes it into the form's select_</param>
public sealed class ScrollList(
    int width, int height, int elementsNum, int elementsMaxNum, int lineHeight, int lineSpace, int valueType, int columnSpace, bool drawsScrollBar)
{
    public const int DEFAULT_VALUE_TYPE = GameView.VALUE_SELECT;
    public const int OrientationVertical = 0;
    public const int OrientationHorizontal = 1;

    private const int Unset = int.MaxValue, DragStart = 3, BarWidth = 6, Reach = 2, BarFrames = 10;

    private int width_ = width, height_ = height, elementsNum_ = elementsNum, elementsMaxNum_ = elementsMaxNum;
    private int elementWidth_, elementHeight_, orientation_, scrollBarOffset_ = 3;
    private int listAreaWidthMax_ = Unset, listAreaHeightMax_ = Unset, listAreaOffsetX_, listAreaOffsetY_, viewHeight_;
    private bool drawsScrollBar_ = drawsScrollBar;
    private int touchOptionFlag_ = TouchOption.FLAG_THROUGH | TouchOption.FLAG_MAX_PRIORITY;
    // Left, right, top, bottom.
    private readonly int[] margin_ = new int[4];

    private int cursorX_, cursorY_;
    // The first line that's seen, and how far the list's content is moved, in dots: 0 at the top of the list, negative once it's scrolled down.
    private int scrollValue_, touchScroll_;
    private float touchScrollSpeed_, touchScrollDecimal_, touchDragDistance_;
    private int lastStep_;
    private bool touchDragCamera_, listTouchComponentEnable_ = true, dragged_;
    private int scrollBarFrame_ = -BarFrames;

    /// <summary>The element that was touched last; −1 before any.</summary>
    private int touchingElementIndex_ = -1;

    private static Canvas Keys => Canvas.GetInstance();

    /// <summary>How many columns the list has in a narrow window.</summary>
    public int OwnColumns { get; } = width;
    /// <summary>How many dots wider the list is than in a narrow window.</summary>
    public int Spread => (width_ - OwnColumns) * GetElementWidth();

    public int elementWidth => elementWidth_;
    public int elementHeight => elementHeight_;
    public int elementsNum => elementsNum_;
    public int ValueType => valueType;
    public int scrollBarOffset => scrollBarOffset_;
    public int Orientation => orientation_;
    /// <summary>To be set to false while an element is drawn that isn't to get the usual touch area. It's true again for the next element.</summary>
    public bool addTouchEnabled { get; set; } = true;
    /// <summary>Whether an element can be chosen: arrow keys skip the others, such as headings. Null when all can.</summary>
    public Predicate<int>? CanChoose { get; set; }

    /// <summary>Whether the list still moves though nobody holds it.</summary>
    public bool IsTouchDragCamera => !touchDragCamera_ && Math.Abs(touchScrollSpeed_) > 0.1f;
    public bool IsFirstTouched { get; private set; }

    // Settings, to be chained after the constructor

    public ScrollList SetElementSize(int width, int height)
    {
        (elementWidth_, elementHeight_) = (width, height);
        return this;
    }

    public ScrollList SetScrollBarOffset(int offset) => Set(ref scrollBarOffset_, offset);
    public ScrollList SetOrientation(int orientation) => Set(ref orientation_, orientation);
    public ScrollList SetListAreaWidthMax(int width) => Set(ref listAreaWidthMax_, width);
    public ScrollList SetListAreaHeightMax(int height) => Set(ref listAreaHeightMax_, height);
    public ScrollList SetTouchOptionFlag(int flag) => Set(ref touchOptionFlag_, flag);

    /// <summary>The first touch of an element only marks it, the second one chooses.</summary>
    public ScrollList MarkFirst() => SetTouchOptionFlag(TouchOption.FLAG_THROUGH | TouchOption.FLAG_MARKER);

    private ScrollList Set(ref int field, int value)
    {
        field = value;
        return this;
    }

    /// <summary>For a list that takes the place of another: scrolls as far as the old list was scrolled, and chooses the same element.</summary>
    public void GoOnFrom(ScrollList shown)
    {
        (width_, touchScroll_) = (shown.width_, shown.touchScroll_);
        SetCursorIndex(Math.Max(Math.Min(shown.GetCursorIndex(), elementsNum_ - 1), 0));
    }

    /// <summary>Sets how many elements there are now.</summary>
    public void SetCount(int count) => elementsNum_ = elementsMaxNum_ = count;

    // Geometry

    public int GetWidth() => width_;
    public int GetHeight() => height_;
    public int[] GetMargin() => margin_;
    public int GetTouchOptionFlag() => touchOptionFlag_;
    public int GetScroll() => touchScroll_;
    public int GetScrollBarAlpha() => Graph.Easing(255, 128, BarFrames, scrollBarFrame_, -80);

    /// <summary>The height of an element with the space below it.</summary>
    public int GetElementHeight() => lineHeight + lineSpace;
    public int GetElementWidth() => elementWidth_ + columnSpace;

    public int GetAreaHeight() => height_ * GetElementHeight() - lineSpace;
    public int GetAreaWidth() => width_ * GetElementWidth() - columnSpace;
    public int GetLinesNum() => width_ == 0 ? 0 : (elementsMaxNum_ + width_ - 1) / width_;
    public int GetColumnsNum() => height_ == 0 ? 0 : elementsMaxNum_ / height_;
    private int LastCount => width_ == 0 ? 0 : elementsMaxNum_ % width_ is var rest and not 0 ? rest : width_;

    public int GetLineElementsNum(int lineNo) => lineNo < GetLinesNum() - 1 ? width_ : LastCount;
    public int GetCurrentLineElementsNum() => GetLineElementsNum(cursorY_);
    public int GetCursorIndex() => cursorX_ + cursorY_ * width_;

    public void SetCursorIndex(int index) => (cursorX_, cursorY_) = width_ == 0 ? (index, 0) : (index % width_, index / width_);

    /// <summary>Lines that are seen whole at the same time.</summary>
    public int WholeLines => Math.Max((Math.Min(GetAreaHeight(), listAreaHeightMax_) + lineSpace) / Math.Max(GetElementHeight(), 1), 1);

    /// <summary>The list takes on the shape of the window. What stands at its top stays there.</summary>
    public void Fit(int columns, int viewHeight)
    {
        int pitch = Math.Max(GetElementHeight(), 1);
        if (listAreaHeightMax_ != Unset && viewHeight_ != 0 && viewHeight != viewHeight_)
        {
            int height = Math.Max(listAreaHeightMax_ + viewHeight - viewHeight_, pitch);
            height_ = Math.Max(height_ + height / pitch - listAreaHeightMax_ / pitch, 1);
            listAreaHeightMax_ = height;
        }
        viewHeight_ = viewHeight;
        if (columns == width_) return;
        int cursor = GetCursorIndex();
        if (touchScroll_ != 0) touchScroll_ = touchScroll_ / pitch * width_ / columns * pitch;
        width_ = columns;
        SetCursorIndex(cursor);
    }

    /// <summary>The height of all lines together, seen or not.</summary>
    private int GetWholeHeight() => GetLinesNum() * GetElementHeight() - lineSpace;

    private bool IsHorizontal => orientation_ == OrientationHorizontal;

    /// <summary>The offset at the list's end.</summary>
    private int GetLowerBound()
    {
        if (!IsHorizontal) return Math.Min((listAreaHeightMax_ != Unset ? listAreaHeightMax_ : GetAreaHeight()) - GetWholeHeight(), 0);
        int count = GetColumnsNum();
        return count < width_ ? 0 : (listAreaWidthMax_ != Unset ? listAreaWidthMax_ : GetAreaWidth()) - (count * GetElementWidth() - columnSpace);
    }

    private void ScrollTo(int offset) => touchScroll_ = Math.Max(Math.Min(offset, 0), GetLowerBound());

    // Moving

    /// <summary>Scrolls the list and moves its cursor as the player wants. Returns the keys that have moved the cursor.</summary>
    public int Update(bool keyInput)
    {
        int pitch = Math.Max(GetElementHeight(), 1), notches = keyInput ? (int)MathF.Round(KInput.GetMouseWheel() * 10) : 0;
        int keys = Move(keyInput, notches * (IsHorizontal ? GetElementWidth() : pitch));
        // An empty list still answers the keys: in some menus they lead to another town.
        if (elementsMaxNum_ == 0) (cursorX_, cursorY_) = (0, 0);
        // Shows the frame around the chosen element, also in lists that are only read.
        else if (keys != 0) GameView.Set(valueType | GetCursorIndex(), null);
        ScrollTo(touchScroll_);
        scrollValue_ = Math.Max(Math.Min(Math.Abs(touchScroll_) / (IsHorizontal ? Math.Max(GetElementWidth(), 1) : pitch),
            elementsNum_ - (IsHorizontal ? width_ : height_)), 0);
        bool moves = notches != 0 || touchScrollSpeed_ > 0 || touchDragCamera_ || Keys.CheckKeyState(Canvas.KEY_DOWN) || Keys.CheckKeyState(Canvas.KEY_UP);
        scrollBarFrame_ = moves ? -BarFrames : Math.Min(scrollBarFrame_ + 1, BarFrames);
        return keys;
    }

    /// <summary>Scrolls by the wheel, moves the cursor by keys, or lets the list roll on after a push. Answers the keys that moved the cursor.</summary>
    private int Move(bool keyInput, int wheelDots)
    {
        int keys = 0;
        // Asks for the up and down keys even while the wheel turns: otherwise the wheel would press left and right.
        bool isDown = keyInput && Keys.CheckKeyRepeat(Canvas.KEY_DOWN), isUp = keyInput && !isDown && Keys.CheckKeyRepeat(Canvas.KEY_UP);
        if (wheelDots != 0) Turn(wheelDots);
        else if (isDown) keys = MoveLine(1, Canvas.KEY_DOWN);
        else if (isUp) keys = MoveLine(step: -1, Canvas.KEY_UP);
        else Coast();
        if (keyInput && Keys.CheckKeyRepeat(Canvas.KEY_RIGHT)) keys |= MoveColumn(1, Canvas.KEY_RIGHT);
        else if (keyInput && Keys.CheckKeyRepeat(Canvas.KEY_LEFT)) keys |= MoveColumn(step: -1, Canvas.KEY_LEFT);
        return keys;
    }

    /// <summary>The wheel moves the list itself, not the cursor in it, and stops at its ends.</summary>
    private void Turn(int dots)
    {
        touchScrollSpeed_ = 0;
        ScrollTo(touchScroll_ + dots);
    }

    /// <summary>Moves the cursor up or down, and its line into sight. Behind the last line follows the first.</summary>
    private int MoveLine(int step, int key)
    {
        int lines = GetLinesNum(), pitch = GetElementHeight(), first = Math.Abs(touchScroll_) / Math.Max(pitch, 1);
        cursorY_ = lines == 0 ? 0 : (cursorY_ + step + lines) % lines;
        if (cursorY_ == lines - 1 && cursorX_ >= LastCount) cursorX_ = LastCount - 1;
        if (cursorY_ == 0) touchScroll_ = 0;
        else if (cursorY_ == lines - 1) touchScroll_ = Math.Min((height_ - lines) * pitch, 0);
        else if (cursorY_ < first) touchScroll_ = -cursorY_ * pitch;
        else if (cursorY_ > first + height_ - 1) touchScroll_ = (height_ - 1 - cursorY_) * pitch;
        touchScrollSpeed_ = 0;
        PassGaps(step, isAcross: false);
        ShowCursor();
        return key;
    }

    /// <summary>
    /// Moves the cursor on in the same direction, from line to line or from element to element, until it stands on something that can be chosen.
    /// </summary>
    private void PassGaps(int step, bool isAcross)
    {
        if (CanChoose == null) return;
        for (int i = 0; i < elementsMaxNum_ && !CanChoose(GetCursorIndex()); i++)
        {
            int column = isAcross ? -1 : FindInLine();
            if (column >= 0) cursorX_ = column;
            else if (isAcross) StepAcross(step);
            else cursorY_ = (cursorY_ + step + GetLinesNum()) % GetLinesNum();
        }
    }

    /// <summary>
    /// The column of an element that can be chosen in the cursor's line: the cursor's own, else one further left, else one further right. −1 for none.
    /// </summary>
    private int FindInLine()
    {
        int first = cursorY_ * width_, count = GetCurrentLineElementsNum();
        for (int x = Math.Min(cursorX_, count - 1); x >= 0; x--)
            if (CanChoose!(first + x)) return x;
        for (int x = cursorX_ + 1; x < count; x++)
            if (CanChoose!(first + x)) return x;
        return -1;
    }

    /// <summary>
    /// Chooses the first element that can be chosen, with the heading above it in sight. Answers its index; −1 when there's nothing to choose.
    /// </summary>
    public int ChooseFirst()
    {
        ResetScroll();
        for (int i = 0; i < elementsNum_; i++)
            if (CanChoose?.Invoke(i) != false)
            {
                SetCursorIndex(i);
                return i;
            }
        return -1;
    }

    /// <summary>Chooses an element, and brings it into sight.</summary>
    public void MoveTo(int index)
    {
        SetCursorIndex(index);
        ShowCursor();
    }

    /// <summary>Scrolls just far enough for the chosen element to be seen whole.</summary>
    private void ShowCursor()
    {
        (int place, int size, int room) = IsHorizontal
            ? (GetCursorIndex() / Math.Max(height_, 1) * GetElementWidth(), elementWidth_, listAreaWidthMax_ != Unset ? listAreaWidthMax_ : GetAreaWidth())
            : (cursorY_ * GetElementHeight(), lineHeight, listAreaHeightMax_ != Unset ? listAreaHeightMax_ : GetAreaHeight());
        int offset = Math.Max(Math.Min(touchScroll_, room - place - size), -place);
        if (offset != touchScroll_) touchScrollSpeed_ = 0;
        touchScroll_ = offset;
        if (CanChoose != null && !IsHorizontal && !HasChoiceAbove()) touchScroll_ = 0;
    }

    /// <summary>Whether an element above the cursor's line can be chosen. If not, there may be a heading above, which is then shown, too.</summary>
    private bool HasChoiceAbove()
    {
        for (int i = 0; i < cursorY_ * width_; i++)
            if (CanChoose!(i)) return true;
        return false;
    }

    /// <summary>Right and left go on in the next and the previous line.</summary>
    private int MoveColumn(int step, int key)
    {
        StepAcross(step);
        PassGaps(step, isAcross: true);
        ShowCursor();
        return key;
    }

    private void StepAcross(int step)
    {
        int lines = Math.Max(GetLinesNum(), 1);
        cursorX_ += step;
        if (cursorX_ < 0)
        {
            cursorY_ = (cursorY_ - 1 + lines) % lines;
            cursorX_ = Math.Max(GetCurrentLineElementsNum() - 1, 0);
        }
        else if (cursorX_ >= GetCurrentLineElementsNum()) (cursorX_, cursorY_) = (0, (cursorY_ + 1) % lines);
    }

    private void Coast()
    {
        if (touchScrollSpeed_ == 0) return;
        touchScrollDecimal_ += touchScrollSpeed_;
        touchScrollSpeed_ /= 1.2f;
        if (Math.Abs(touchScrollSpeed_) < 0.5f) touchScrollSpeed_ = 0;
        int dots = (int)touchScrollDecimal_;
        touchScrollDecimal_ -= dots;
        touchScroll_ -= dots;
    }

    /// <summary>For lists that scroll by themselves: called in every update in place of <see cref="Update"/>, with the dots to move.</summary>
    public int AutoScrollUpdate(float spd)
    {
        touchScrollSpeed_ = spd;
        return Update(false);
    }

    public void ResetScroll()
    {
        scrollValue_ = touchScroll_ = cursorX_ = cursorY_ = 0;
        touchScrollSpeed_ = touchScrollDecimal_ = 0;
        Update(false);
    }

    public void ScrollToBottom()
    {
        touchScroll_ = Math.Min((height_ - GetLinesNum()) * GetElementHeight(), 0);
        Update(false);
    }

    // Touches

    /// <summary>What a screen with one list, or with none yet, does with a touch. Answers false when nothing else is to happen on this touch.</summary>
    public static bool OnTouchEvent(ScrollList? list, TouchEvent e)
    {
        TouchComponent touched = e.component!;
        if (touched.id is GameView.ID_LIST or GameView.ID_LIST_REPEAT) list?.OnTouchList(e.type, touched.value, e);
        if (touched.id != GameView.ID_CAMERA) return true;
        list?.OnTouchCamera(e.type, touched.value, e);
        return false;
    }

    /// <summary>A touch of the list's area. Once it drags, it selects nothing any more.</summary>
    public void OnTouchCamera(int type, int value, TouchEvent e)
    {
        int step = (int)(IsHorizontal ? e.dx : e.dy);
        switch (type)
        {
            case TouchEvent.TYPE_DOWN:
                dragged_ = false;
                IsFirstTouched = touchDragCamera_ = listTouchComponentEnable_ = true;
                touchScrollSpeed_ = 0;
                break;
            case TouchEvent.TYPE_GRID_DRAG:
                (lastStep_, dragged_) = (step, true);
                if (!touchDragCamera_) break;
                ScrollTo(touchScroll_ + step);
                touchDragDistance_ += step;
                if (Math.Abs(touchDragDistance_) > DragStart) listTouchComponentEnable_ = false;
                break;
            case TouchEvent.TYPE_UP:
                if (dragged_ && touchDragCamera_) (touchScrollSpeed_, touchScrollDecimal_) = (step - lastStep_, 0);
                touchDragDistance_ = 0;
                touchDragCamera_ = false;
                break;
        }
    }

    public void OnTouchList(int type, int value, TouchEvent e)
    {
        if (type is TouchEvent.TYPE_DOWN or TouchEvent.TYPE_ENTER) touchingElementIndex_ = value & 0xFFFF;
    }

    public int GetTouchingElementIndex() => touchingElementIndex_;

    // Drawing

    public void DrawScrollBar(Graphics g, int x, int y, bool alwaysShow)
    {
        if (!drawsScrollBar_) return;
        var apdat = AppData.GetInstance();
        if (IsHorizontal)
            apdat.DrawHorizontalScrollBar(g, x, y, Math.Min(GetAreaWidth(), listAreaWidthMax_), BarWidth, GetColumnsNum(), width_, scrollValue_,
                alpha: GetScrollBarAlpha(), alwaysShow);
        else
        {
            int height = Math.Min(GetAreaHeight(), listAreaHeightMax_);
            // A list with more columns than usual has few lines. Its bar counts dots instead of lines, and so also shows that the last line is cut off.
            (int all, int seen, int first) = width_ > OwnColumns ? (GetWholeHeight(), height, -touchScroll_) : (GetLinesNum(), height_, scrollValue_);
            apdat.DrawScrollBar(g, x, y, BarWidth, height, all, seen, first, alpha: GetScrollBarAlpha(), alwaysShow);
        }
    }

    public void ClipRect(Graphics g, int x, int y, int w) => ClipRect(g, x, y, w, GetAreaHeight() + 1);

    public void ClipRect(Graphics g, int x, int y, int w, int h) =>
        g.ClipRect(x + listAreaOffsetX_, y + listAreaOffsetY_, listAreaWidthMax_ != Unset ? listAreaWidthMax_ : w, listAreaHeightMax_ != Unset
            ? listAreaHeightMax_ : h);

    public void PopClip(Graphics g) => g.PopClip();

    public void AddAreaTouch(Graphics g, int x, int y, int w, int value = 0)
    {
        // A drag goes on wherever the finger moves.
        if (GameView.GetInstance().CheckFirstTouch(GameView.ID_CAMERA, value))
            GameView.AddTouch(g, GameView.ID_CAMERA, -1000, -1000, 2000, 2000, value, TouchOption.Drag(1, 1, TouchOption.FLAG_CANCEL_SCREEN_LIMIT));
        else
            GameView.AddTouch(g, GameView.ID_CAMERA, x, y, Math.Min(w, listAreaWidthMax_), Math.Min(GetAreaHeight(), listAreaHeightMax_), value,
                TouchOption.Drag(1, 1, TouchOption.FLAG_THROUGH));
    }

    /// <summary>Registers the touch area of an element, without what lies outside the list.</summary>
    public void AddElementTouch(Graphics g, int x, int y, int w, int h, int topY, int areaH, int index, int flag) =>
        AddElementTouch(g, x, y, w, h, topY, areaH, index, flag, value: valueType, id: GameView.ID_LIST);

    public void AddElementTouch(Graphics g, int x, int y, int w, int h, int topY, int areaH, int index, int flag, int value, int id)
    {
        int top = Math.Max(y, topY - Reach), bottom = Math.Min(y + h, topY + Reach + (listAreaHeightMax_ != Unset ? listAreaHeightMax_ : areaH));
        if (listTouchComponentEnable_ && bottom > top)
            GameView.AddTouch(g, id, x, top, w, bottom - top, index | value, TouchOption.Create(flag).Margin(0, 0, 0, 0));
    }

    public void AddElementTouchHorizontal(Graphics g, int x, int y, int w, int h, int leftX, int areaW, int index, int flag)
    {
        int left = Math.Max(x, leftX - Reach), right = Math.Min(x + w, leftX + Reach + (listAreaWidthMax_ != Unset ? listAreaWidthMax_ : areaW));
        if (listTouchComponentEnable_ && right > left)
            GameView.AddTouch(g, GameView.ID_LIST, left, y, right - left, h, index | valueType, TouchOption.Create(flag).Margin(0, 0, 0, 0));
    }

    // Offered, but not used by this game.

    public void SetElementsNum(int count) => elementsNum_ = count;
    public void SetElementsMaxNum(int count) => elementsMaxNum_ = count;

    public void AddElementTouch(Graphics g, int x, int y, int w, int topY, int index) => AddElementTouch(g, x, y, w, GetElementHeight(), topY, index);

    public void AddElementTouch(Graphics g, int x, int y, int w, int h, int topY, int index) => AddElementTouch(g, x, y, w, h, topY, index, touchOptionFlag_);

    public void AddElementTouch(Graphics g, int x, int y, int w, int h, int topY, int index, int flag) =>
        AddElementTouch(g, x, y, w, h, topY, GetAreaHeight(), index, flag);

    public void AddElementTouch(Graphics g, int x, int y, int w, int h, int topY, int areaH, int index, int flag, int value) =>
        AddElementTouch(g, x, y, w, h, topY, areaH, index, flag, value, id: GameView.ID_LIST);

    /// <summary>The element that's being pressed; −1 for none. The coordinates have no effect.</summary>
    public int GetTouchingElementIndex(int tx, int ty)
    {
        for (int i = 0; i < elementsNum_; i++)
            if (GameView.GetInstance().IsPressed(GameView.ID_LIST, i | valueType, optionKey: -1)) return i;
        return -1;
    }

    public ScrollList Margin(int left, int right, int top, int bottom)
    {
        (margin_[0], margin_[1], margin_[2], margin_[3]) = (left, right, top, bottom);
        return this;
    }

    public ScrollList SetListAreaOffsetX(int offset) => Set(ref listAreaOffsetX_, offset);
    public ScrollList SetListAreaOffsetY(int offset) => Set(ref listAreaOffsetY_, offset);
    public ScrollList AddTouchOptionFlag(int flag) => Set(ref touchOptionFlag_, touchOptionFlag_ | flag);

    public ScrollList SetDrawsScrollBar(bool draws)
    {
        drawsScrollBar_ = draws;
        return this;
    }

    public void SetWidth(int columns) => width_ = columns;
    public void SetHeight(int lines) => height_ = lines;

    public static void ClearClip(Graphics g) => g.ClearClip();

    public void UpdateListAreaHeight(int height)
    {
        listAreaHeightMax_ = height;
        height_ = height / elementHeight_ + 1;
    }

    public int GetLineHeight() => lineHeight;
    public int GetLineSpace() => lineSpace;
    public int GetColumnSpace() => columnSpace;
    public int GetMaxNumElement() => Math.Max(elementsNum_, elementsMaxNum_);
    public int GetCurrentColumnElementsNum() => width_ == 0 ? -1 : GetLinesNum() - (cursorX_ >= LastCount ? 1 : 0);

    public void ScrollUnit()
    {
        touchScroll_ -= IsHorizontal ? GetElementWidth() : GetElementHeight();
        Update(true);
    }
}
