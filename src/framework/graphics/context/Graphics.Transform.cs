namespace lumet.tarn.ui;

public partial class Graphics
{
    private float originX_, originY_;
    private int originCount_;
    private readonly List<(float X, float Y)> originStack_ = [];

    // Moves a point by the origin, scales it, and moves it by the upper left corner of the render rectangle.
    private readonly Matrix worldMatrix_ = new();
    // What points are multiplied with: the matrices of all local levels, then the world matrix.
    private readonly Matrix screenMatrix_ = new();
    private readonly Matrix backupMatrix_ = new();

    // Each level holds its own matrix and the product of all levels outside it.
    private Matrix[][] localMatrixStack_ = [];
    private int localMatrixIndex_ = -1;

    private int backupWorldMatrixCount_, renderMatrixEnableCount_, localCoordinateCount_;
    private readonly List<Matrix> backupWorldMatrix_ = [];
    private readonly List<bool> renderMatrixEnable_ = [];
    private readonly List<LocalCoordinate> localCoordinates_ = [];

    /// <summary>A centre around which matrices turn and scale: those that were pushed before it was set, but after the previous centre.</summary>
    private struct LocalCoordinate
    {
        public int begin_, index_;
    }

    public void SetOrigin(float x, float y)
    {
        originX_ = x;
        originY_ = y;
        UpdateWorldMatrix();
    }

    public int GetOriginX() => (int)originX_;

    public int GetOriginY() => (int)originY_;

    public void PushOrigin() => Save(originStack_, ref originCount_, (originX_, originY_));

    /// <summary>With concat, (x, y) counts from the present origin.</summary>
    public void PushOrigin(float x, float y, bool concat)
    {
        PushOrigin();
        if (concat) SetOrigin(originX_ + x, originY_ + y);
        else SetOrigin(x, y);
    }

    public void PopOrigin()
    {
        if (originCount_ == 0) return;
        (float x, float y) = originStack_[--originCount_];
        SetOrigin(x, y);
    }

    private void UpdateWorldMatrix()
    {
        float s = scale_ / 100;
        worldMatrix_.Reset().PreTranslate(renderRect_[0], renderRect_[1]).PreScale(s, s, 0, 0).PreTranslate(originX_, originY_);
        UpdateScreenMatrix();
    }

    private void UpdateScreenMatrix()
    {
        if (localMatrixIndex_ < 0)
        {
            screenMatrix_.Set(worldMatrix_);
            return;
        }
        Matrix[] top = localMatrixStack_[localMatrixIndex_];
        screenMatrix_.SetConcat(top[0], top[1]).PostConcat(worldMatrix_);
    }

    /// <summary>Pushes a matrix that is applied before those pushed earlier. It turns and scales each primitive around the primitive's own position.</summary>
    public void PushMatrix(Matrix? matrix)
    {
        localMatrixIndex_++;
        if (localMatrixIndex_ >= localMatrixStack_.Length)
        {
            Array.Resize(ref localMatrixStack_, localMatrixIndex_ + 1);
            localMatrixStack_[localMatrixIndex_] = [new Matrix(), new Matrix()];
        }
        Accumulate(localMatrixIndex_);
        SetMatrix(matrix);
    }

    private void Accumulate(int level)
    {
        Matrix accumulated = localMatrixStack_[level][1];
        if (level == 0) accumulated.Reset();
        else accumulated.SetConcat(localMatrixStack_[level - 1][0], localMatrixStack_[level - 1][1]);
    }

    public void PopMatrix()
    {
        if (--localMatrixIndex_ < -1)
        {
            localMatrixIndex_ = -1;
            if (Config.PRINT) Log.Info("PopMatrix の呼び出し回数が PushMatrix を超えています");
        }
        UpdateScreenMatrix();
    }

    public void SetMatrix(Matrix? m)
    {
        Matrix own = localMatrixIndex_ < 0 ? worldMatrix_ : localMatrixStack_[localMatrixIndex_][0];
        if (m == null) own.Reset();
        else own.Set(m);
        UpdateScreenMatrix();
    }

    public bool CheckLocalMatrix() => localMatrixIndex_ >= 0 || localCoordinateCount_ > 0;

    private void InsertMatrix(int index, Matrix matrix)
    {
        PushMatrix(null);
        for (int i = localMatrixIndex_; i > index; i--) localMatrixStack_[i][0].Set(localMatrixStack_[i - 1][0]);
        localMatrixStack_[index][0].Set(matrix);
        for (int i = index; i <= localMatrixIndex_; i++) Accumulate(i);
        UpdateScreenMatrix();
    }

    private void RemoveMatrix(int index)
    {
        for (int i = index; i < localMatrixIndex_; i++) localMatrixStack_[i][0].Set(localMatrixStack_[i + 1][0]);
        localMatrixIndex_--;
        for (int i = index; i <= localMatrixIndex_; i++) Accumulate(i);
        UpdateScreenMatrix();
    }

    public void BeginLocalCoordination() => BeginLocalCoordination(0f, 0f);

    /// <summary>
    /// If a local matrix is in force, (x, y) becomes the centre around which it turns and scales. Drawing goes on relative to that centre, so x and y become 0.
    /// </summary>
    public void BeginLocalCoordination(ref float x, ref float y)
    {
        if (!CheckLocalMatrix()) return;
        BeginLocalCoordination(x, y);
        x = y = 0;
    }

    public void BeginLocalCoordination(ref int x)
    {
        UpdateGLClip();
        if (!CheckLocalMatrix()) return;
        BeginLocalCoordination(x, 0f);
        x = 0;
    }

    private void BeginLocalCoordination(float x, float y)
    {
        // The matrix of the new centre goes below those that were pushed since the previous centre was set, so that those turn and scale around the new centre.
        int level = localCoordinateCount_ > 0 ? localCoordinates_[localCoordinateCount_ - 1].begin_ : 0;
        InsertMatrix(level, Matrix.TranslateTemporary(x, y));
        Save(localCoordinates_, ref localCoordinateCount_, new LocalCoordinate { begin_ = localMatrixIndex_ + 1, index_ = level });
    }

    public void EndLocalCoordination()
    {
        if (localCoordinateCount_ > 0) RemoveMatrix(localCoordinates_[--localCoordinateCount_].index_);
    }

    /// <summary>
    /// With a local matrix in force, a primitive is drawn at (0, 0), and its position is only added after the matrix. If this answers true, the caller must
    /// call <see cref="EndRenderMatrix"/> after drawing.
    /// </summary>
    private bool BeginRenderMatrix(ref float x, ref float y)
    {
        if (localMatrixIndex_ < 0 && localCoordinateCount_ == 0) return false;
        bool moved = x != 0 || y != 0;
        Save(renderMatrixEnable_, ref renderMatrixEnableCount_, moved);
        if (!moved) return true;
        if (backupWorldMatrixCount_ == backupWorldMatrix_.Count) backupWorldMatrix_.Add(new Matrix());
        backupWorldMatrix_[backupWorldMatrixCount_++].Set(worldMatrix_);
        if (localCoordinateCount_ > 0) BeginLocalCoordination(x, y);
        else
        {
            worldMatrix_.PreTranslate(x, y);
            UpdateScreenMatrix();
        }
        x = y = 0;
        return true;
    }

    private void EndRenderMatrix()
    {
        if (renderMatrixEnableCount_ == 0 || !renderMatrixEnable_[--renderMatrixEnableCount_]) return;
        worldMatrix_.Set(backupWorldMatrix_[--backupWorldMatrixCount_]);
        if (localCoordinateCount_ > 0) EndLocalCoordination();
        else UpdateScreenMatrix();
    }

    // Offered, but not used by this game.

    public Matrix GetLocalMatrix(Matrix? dst)
    {
        dst ??= new Matrix();
        return localMatrixIndex_ < 0 ? dst.Reset() : dst.SetConcat(localMatrixStack_[localMatrixIndex_][0], localMatrixStack_[localMatrixIndex_][1]);
    }
}
